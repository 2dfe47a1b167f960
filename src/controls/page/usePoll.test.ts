import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { NoAnswer } from '@/platform/requests'
import { usePoll } from './usePoll'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A page that waits for a payment, with the answers to come: a status, or none at all. */
function openPage(...statuses: (number | undefined)[]) {
  const ask = vi.fn(async () => {
    await new Promise((resolve) => setTimeout(resolve, 500))
    const status = statuses.shift()
    if (status === undefined) throw new NoAnswer()
    return { status }
  })
  let poll!: ReturnType<typeof usePoll<{ status: number }>>
  const page = createApp({
    setup() {
      poll = usePoll(1000, ask, ({ status }) => status === 2)
      return () => null
    },
  })
  page.mount(document.createElement('div'))
  return { ask, poll, close: () => page.unmount() }
}

test('it asks a while after each answer, lost ones too, until the last', async () => {
  const { ask, poll } = openPage(0, undefined, 1, 2, 0)
  const paid = poll.start()
  await vi.advanceTimersByTimeAsync(1400)
  expect(ask).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await paid).toEqual({ status: 2 })
  expect(ask).toHaveBeenCalledTimes(4)
})

test('started anew it asks once at a time, and it rests while nobody looks', async () => {
  const { ask, poll } = openPage(0, 0, 2)
  const former = poll.start()
  await vi.advanceTimersByTimeAsync(600)
  const paid = poll.start()
  expect(await former).toBeUndefined()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(ask).not.toHaveBeenCalled()
  hidden.mockRestore()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await paid).toEqual({ status: 2 })
  expect(ask).toHaveBeenCalledTimes(3)
})

test('nothing outlives the page: neither the question that is out nor a late start', async () => {
  const { ask, poll, close } = openPage(2, 2)
  const paid = poll.start()
  await vi.advanceTimersByTimeAsync(1200)
  close()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await paid).toBeUndefined()
  expect(await poll.start()).toBeUndefined()
  expect(ask).toHaveBeenCalledTimes(1)
  expect(vi.getTimerCount()).toBe(0)
})
