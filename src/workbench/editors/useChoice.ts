import { computed, ref } from 'vue'
import { useForm } from '@/controls/forms/useForm'
import { showModal } from '@/platform/prompts'
import { kept } from '@/shell/merge'
import { namesIn } from '../choices'
import type { SavedChoice } from '../operations'

interface ChoiceSettings {
  find: () => Promise<{ bean: SavedChoice }>
  save: (choice: { text: string; opened: 0 | 1 }) => Promise<unknown>
  /** The names that the role offers. */
  offered: readonly string[]
  /** The names that are saved when chosen, in the order of saving. */
  saved: readonly string[]
}

/** What a user chooses to see in a role: some authority names, and whether the choice is switched on. */
export function useChoice({ find, save, offered, saved }: ChoiceSettings) {
  const chosen = ref(new Set<string>())
  const opened = ref(false)
  const everyChosen = computed(() => offered.every((name) => chosen.value.has(name)))

  const names = computed({
    get: () => [...chosen.value],
    set: (merged) => (chosen.value = new Set(merged)),
  })
  const form = useForm({
    load: find,
    fill({ bean }) {
      chosen.value = new Set(namesIn(bean.workbenchText))
      opened.value = bean.opened === 1
    },
    keeps: [kept(names, 'each'), kept(opened, 'whole')],
    save: async () => {
      const shown = saved.filter((name) => chosen.value.has(name))
      await save({ text: JSON.stringify(shown), opened: opened.value ? 1 : 0 })
      return true
    },
    repeatable: true,
    changes: () => ({ workbench: true }),
    noAnswer: '网络异常，请稍后再试',
  })

  /** Tells whether the choice was saved. */
  async function submit(): Promise<boolean> {
    if (opened.value && !saved.some((name) => chosen.value.has(name))) {
      await showModal({ content: '必须选择一个常用功能' })
      return false
    }
    return (await form.submit()) ?? false
  }

  return {
    record: form.record,
    opened,
    everyChosen,
    isChosen: (name: string) => chosen.value.has(name),
    toggle(name: string) {
      if (!chosen.value.delete(name)) chosen.value.add(name)
    },
    toggleAll: () => (chosen.value = new Set(everyChosen.value ? [] : offered)),
    submit,
  }
}

export type Choice = ReturnType<typeof useChoice>
