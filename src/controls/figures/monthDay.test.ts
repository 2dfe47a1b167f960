import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { spanOfMonth } from '@/shell/days'
import { openControl } from '~/tests/openApp'
import MonthCalendar from './MonthCalendar.vue'
import { monthDay } from './monthDay'

test.each([
  ['2026-01', 42, '2025-12-28', '2026-02-07'],
  ['2026-02', 35, '2026-02-01', '2026-03-07'],
  ['2024-02', 35, '2024-01-28', '2024-03-02'],
  // It ends on a Saturday: a whole week follows.
  ['2026-10', 42, '2026-09-27', '2026-11-07'],
])('%s takes %i cells, from %s to %s', (month, count, first, last) => {
  const cells = monthDay(month)
  expect([cells.length, cells[0]!.day, cells.at(-1)!.day]).toEqual([count, first, last])
  expect(cells.filter(({ lm }) => lm).map(({ day }) => day)).toEqual(
    expect.arrayContaining(spanOfMonth(month)),
  )
})

test('a day of the shown month is chosen; one of another month says where to look', async () => {
  const month = ref('2026-01')
  const day = ref('2026-01-05')
  const host = () =>
    h(MonthCalendar, {
      month: month.value,
      'onUpdate:month': (to) => (month.value = to),
      modelValue: day.value,
      'onUpdate:modelValue': (to) => (day.value = to),
      marks: new Set(['2026-01-09']),
    })
  const app = await openControl({ render: host })
  await app.tap('2026-01-09')
  await app.tap('2025-12-31')
  await app.sees('请选择1月的日期')
  expect(day.value).toBe('2026-01-09')
  await app.tap('上个月')
  await app.sees('2025年12月')
})
