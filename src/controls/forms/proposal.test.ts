import { expect, onTestFinished, test, vi } from 'vitest'
import { h, reactive, ref } from 'vue'
import { tell, topPage } from '@/platform/pageStack'
import { today } from '@/shell/days'
import { openControl } from '~/tests/openApp'
import { useProposal, useRowProposal } from './proposal'

test('what was proposed follows the day once, and never what somebody has chosen', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 5, 20) })
  onTestFinished(() => void vi.useRealTimers())
  const receipt = reactive({ day: '', time: '' })
  const rows = ref([
    { from: '2026-03-05', to: '2026-03-05' },
    { from: '2026-03-05', to: '2026-12-31' },
  ])
  const renewed = vi.fn()
  await openControl({
    setup() {
      useProposal(receipt, () => ({ day: today(), time: '08:00' }), renewed)()
      useRowProposal<{ from: string; to: string }>(
        () => ({ from: today(), to: today() }),
        (follow) => (rows.value = rows.value.map(follow)),
      )
      return () => h('i')
    },
  })
  const comeBack = (day: number) => {
    vi.setSystemTime(new Date(2026, 2, day, 8))
    return tell(topPage.value, 'show')
  }
  await comeBack(6)
  await comeBack(6)
  expect(receipt.day).toBe('2026-03-06')
  expect(renewed).toHaveBeenCalledOnce()
  expect(rows.value).toEqual([
    { from: '2026-03-06', to: '2026-03-06' },
    { from: '2026-03-06', to: '2026-12-31' },
  ])
  receipt.time = '17:30'
  await comeBack(7)
  expect(receipt).toEqual({ day: '2026-03-06', time: '17:30' })
})
