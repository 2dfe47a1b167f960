import { expect, test } from 'vitest'
import { monthAfter, spanOf } from './days'

test.each([
  ['2026-01-01', 'week', 0, '2025-12-28', '2026-01-03'],
  ['2026-01-04', 'week', 1, '2025-12-29', '2026-01-04'],
  ['2026-01-04', 'week', 0, '2026-01-04', '2026-01-10'],
  ['2028-02-10', 'month', 1, '2028-02-01', '2028-02-29'],
  ['2026-12-31', 'year', 1, '2026-01-01', '2026-12-31'],
] as const)('around %s a %s that begins on day %i', (today, name, weekStart, ...span) => {
  expect(spanOf(name, today, weekStart)).toEqual(span)
})

test('months go on across the turn of the year', () => {
  expect([monthAfter('2025-12', 1), monthAfter('2026-01', -1), monthAfter('2026-01', -13)]).toEqual([
    '2026-01',
    '2025-12',
    '2024-12',
  ])
})
