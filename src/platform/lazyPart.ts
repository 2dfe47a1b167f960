import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'

/**
 * A part of a page that comes over the network when it is first shown. When it could not come, the next tap asks for it
 * again: the user hears of the failure, and taps once more.
 */
export const lazyPart = <T extends Component>(loader: AsyncComponentLoader<T>): T =>
  defineAsyncComponent<T>({
    loader,
    onError: (_error, retry) =>
      window.addEventListener('click', () => retry(), { once: true, capture: true }),
  })
