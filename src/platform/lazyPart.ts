import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'

/**
 * A part of a page that comes over the network when it is first shown. When it could not come, the next tap asks for it
 * again: the user hears of the failure, and taps once more. After that it is asked for where it is shown anew, since many
 * browsers remember a file that failed, and every tap would fail with it.
 */
export function lazyPart<T extends Component>(loader: AsyncComponentLoader<T>) {
  const part = defineAsyncComponent<T>({
    loader,
    onError(_error, retry, fail, attempts) {
      if (attempts > 1) fail()
      else window.addEventListener('click', () => retry(), { once: true, capture: true })
    },
  })
  /** Brings the part before it is shown. If that fails, it comes when it is. */
  const prepare = () => void loader().catch(() => {})
  return Object.assign(part, { prepare })
}
