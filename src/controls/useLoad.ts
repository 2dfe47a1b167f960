import { ref, shallowRef } from 'vue'
import { failureText } from '@/shell/operation'
import { newest } from '@/platform/turns'

/** Something that a page shows once it is there. Draw it inside `LoadState`. */
export interface Loading {
  /** Whether there is something to show. */
  readonly ready: boolean
  /** Why there is nothing, or nothing newer, to show; empty when all is well. */
  readonly failure: string
  reload: () => Promise<void>
}

/**
 * Loads a record and keeps it. The newest load wins; a failed one leaves what was there. Nothing is loaded before
 * the first `reload()`.
 */
export function useLoad<T>(load: () => Promise<T>, noAnswer?: string) {
  const value = shallowRef<T>()
  const ready = ref(false)
  const failure = ref('')
  const latest = newest()

  async function reload() {
    failure.value = ''
    try {
      value.value = await latest(load())
      ready.value = true
    } catch (error) {
      failure.value = failureText(error, noAnswer)
    }
  }

  /** Forgets the record, as when another one is wanted in its place. */
  function clear() {
    ready.value = false
    value.value = undefined
  }

  return {
    value,
    clear,
    reload,
    get ready() {
      return ready.value
    },
    get failure() {
      return failure.value
    },
  }
}
