/** Days, weeks, months and years as the server writes them: "2024-03-05", "2024-03". None is a moment in a time zone. */
import dayjs from 'dayjs'

const textOf = (day: dayjs.Dayjs) => day.format('YYYY-MM-DD')

/** An app may stay open overnight: ask anew instead of keeping it. */
export const today = () => textOf(dayjs())

export const dayAfter = (day: string, days: number) => textOf(dayjs(day).add(days, 'day'))

/** A month some steps away: "2024-12" and 1 give "2025-01". */
export const monthAfter = (month: string, steps: number) =>
  dayjs(`${month}-01`).add(steps, 'month').format('YYYY-MM')

export type SpanName = 'day' | 'week' | 'month' | 'year'

/** The first and the last day of the week, month or year that a day lies in. */
export function spanOf(name: SpanName, day = today(), weekStart: 0 | 1 = 1): [first: string, last: string] {
  if (name !== 'week') return [textOf(dayjs(day).startOf(name)), textOf(dayjs(day).endOf(name))]
  const first = dayAfter(day, -((dayjs(day).day() - weekStart + 7) % 7))
  return [first, dayAfter(first, 6)]
}

export const spanOfMonth = (month: string) => spanOf('month', `${month}-01`)

/** Whole days between two server dates, whichever comes first; nothing when one cannot be read. */
export function daysBetween(one: string, other: string): number | undefined {
  const days = Math.abs(dayjs(other.slice(0, 10)).diff(dayjs(one.slice(0, 10)), 'day'))
  return Number.isNaN(days) ? undefined : days
}
