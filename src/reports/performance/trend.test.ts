import { expect, test } from 'vitest'
import { trendOf } from './trend'

const answer = { tabNum: 1, lastWeekY: 7, lastDayY: 31, lastMonthY: 12, lastDay: 31 }
const row = (place: object, value: number) => ({ weekIndex: 0, dayIndex: 0, monthIndex: 0, value, ...place })

test.each([
  [
    'a week ends today',
    { tabNum: 0, lastWeekY: 2 },
    [
      [{ weekIndex: 7 }, 3],
      [{ weekIndex: 2 }, 1],
    ],
    [3, 0, 1],
    7,
  ],
  ['on a Sunday the whole week shows', { tabNum: 0 }, [[{ weekIndex: 7 }, 3]], [3, 0, 0, 0, 0, 0, 0], 7],
  [
    'a month ends today, and its last days are cut',
    { lastDayY: 17, lastDay: 30 },
    [
      [{ dayIndex: 20240305 }, 100.5],
      [{ dayIndex: 4 }, 200.2],
      [{ dayIndex: 17 }, 1],
      [{ dayIndex: 18 }, 9],
    ],
    [300.7, 0, 0, 1],
    6,
  ],
  ['a past month has all its days', {}, [[{ dayIndex: 31 }, 5]], [0, 0, 0, 0, 0, 5], 6],
  [
    'a year ends with this month',
    { tabNum: 2, lastMonthY: 4 },
    [
      [{ monthIndex: 202403 }, 2],
      [{ monthIndex: 3 }, 2],
      [{ monthIndex: 5 }, 9],
    ],
    [0, 0, 4, 0],
    12,
  ],
] as const)('%s', (_, told, rows, points, labels) => {
  const line = { name: '', color: '', rows: rows.map(([place, value]) => row(place, value)) }
  const { series, categories } = trendOf({ ...answer, ...told }, [line], ({ value }) => value)
  expect(series[0]!.data).toEqual(points)
  expect(categories).toHaveLength(labels)
})

test('the axis has room for points that add up several rows', () => {
  const rows = [1, 2, 3].map((dayIndex) => row({ dayIndex }, 90))
  const { axis } = trendOf(answer, [{ name: '', color: '', rows }], ({ value }) => value)
  expect(axis).toEqual({ max: 300 })
})
