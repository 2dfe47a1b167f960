/** Opens a picker whose code is loaded when one is first asked for. */
import type { Component } from 'vue'
import { topPage } from '@/platform/pageStack'
import { showOver } from '@/platform/prompts'

let opening = false

/** Gives what the picker closes with; nothing when the user left it, or had gone on before it could open. */
export async function showPicker<T>(
  load: () => Promise<{ default: Component }>,
  props: object,
): Promise<T | undefined> {
  if (opening) return undefined
  const page = topPage.value
  opening = true
  const loaded = await load().finally(() => (opening = false))
  return page === topPage.value ? showOver<T>(loaded.default, props) : undefined
}
