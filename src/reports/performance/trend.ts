/** The line of a period: by weekday, by five days of a month or by month, as far as the period has come. */
import type { Chart } from '@/controls/figures/chartOption'
import { addUp, axisTop, fiveDays } from '../periods/buckets'
import type { Trend, TrendRow } from './operations'

export interface TrendLine<R> {
  name: string
  color: string
  rows: readonly R[]
}

interface Scale {
  categories: string[]
  /** The last place that has a point. */
  last: number
  placeOf: (row: TrendRow) => number
}

const weekdays = [...'日一二三四五六']
const within = (value: number, least: number, most: number) => value >= least && value <= most

function scaleOf({ tabNum, lastWeekY, lastDayY, lastMonthY, lastDay }: Trend): Scale {
  if (tabNum === 0 || tabNum === 4)
    return {
      categories: weekdays,
      last: within(lastWeekY, 0, 6) ? lastWeekY : 6,
      placeOf: ({ weekIndex }) => weekIndex % 7,
    }
  // Days and months may come with their year before them.
  if (tabNum === 2)
    return {
      categories: Array.from({ length: 12 }, (_, place) => String(place + 1)),
      last: within(lastMonthY, 1, 12) ? lastMonthY - 1 : 11,
      placeOf: ({ monthIndex }) => (monthIndex % 100) - 1,
    }
  const end = within(lastDayY, 1, 31) ? lastDayY : 31
  return {
    categories: ['1-5', '6-10', '11-15', '16-20', '21-25', `26-${lastDay}`],
    last: fiveDays(end),
    placeOf: ({ dayIndex }) => (dayIndex % 100 > end ? -1 : fiveDays(dayIndex % 100)),
  }
}

export function trendOf<R extends TrendRow>(
  answer: Trend,
  lines: readonly TrendLine<R>[],
  valueOf: (row: R) => number,
  unit = '元',
): Chart {
  const { categories, last, placeOf } = scaleOf(answer)
  const series = lines.map(({ name, rows }) => ({ name, data: addUp(last, rows, placeOf, valueOf) }))
  const values = [...lines.flatMap(({ rows }) => rows.map(valueOf)), ...series.flatMap(({ data }) => data)]
  return {
    kind: 'line',
    categories,
    series,
    colors: lines.map(({ color }) => color),
    unit,
    axis: { max: axisTop(values) },
    dense: true,
  }
}
