/** Opens a picker whose code is loaded when one is first asked for. */
import type { Component } from 'vue'
import { topPage } from '@/platform/pageStack'
import { showOver, type Given, type ResultOf } from '@/platform/prompts'

let opening = false

/** Gives what the picker closes with; nothing when the user left it, or had gone on before it could open. */
export async function showPicker<C extends Component>(
  load: () => Promise<{ default: C }>,
  ...props: Given<C>
): Promise<ResultOf<C> | undefined> {
  if (opening) return undefined
  const page = topPage.value
  opening = true
  const loaded = await load().finally(() => (opening = false))
  return page === topPage.value ? showOver(loaded.default, ...props) : undefined
}
