import { expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { lazyPart } from './lazyPart'

test('a part that could not come is asked for again at the next tap', async () => {
  const load = vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch'))
  load.mockResolvedValue({ render: () => h('p', '数据看板') })
  const place = document.createElement('div')
  const app = createApp(lazyPart(load))
  app.mount(place)
  await new Promise((resolve) => setTimeout(resolve))
  expect(load).toHaveBeenCalledTimes(1)

  document.body.click()
  await expect.poll(() => place.textContent).toBe('数据看板')
  app.unmount()
})

test('a part that never comes is asked for where it is shown anew, and not at every tap', async () => {
  const load = vi.fn().mockRejectedValue(new TypeError('Failed to fetch'))
  const [part, isShown] = [lazyPart(load), ref(true)]
  const app = createApp(() => isShown.value && h(part))
  app.config.errorHandler = () => {}
  app.mount(document.createElement('div'))
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  for (const asked of [1, 2, 2, 2]) {
    await settled()
    expect(load).toHaveBeenCalledTimes(asked)
    document.body.click()
  }
  isShown.value = false
  await settled()
  isShown.value = true
  await settled()
  expect(load).toHaveBeenCalledTimes(3)
  app.unmount()
})
