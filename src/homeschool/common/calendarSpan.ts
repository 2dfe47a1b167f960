import dayjs from 'dayjs'

export type SpanName = 'day' | 'week' | 'month' | 'year'

/** The first and last day of the week, month or year that a day lies in. */
export function calendarSpan(
  name: SpanName,
  { weekStart = 1, today = dayjs() }: { weekStart?: 0 | 1; today?: dayjs.Dayjs } = {},
): [string, string] {
  const start =
    name === 'week' ? today.subtract((today.day() - weekStart + 7) % 7, 'day') : today.startOf(name)
  const end = name === 'week' ? start.add(6, 'day') : today.endOf(name)
  return [start.format('YYYY-MM-DD'), end.format('YYYY-MM-DD')]
}
