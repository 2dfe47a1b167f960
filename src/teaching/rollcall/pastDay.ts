import dayjs from 'dayjs'

/**
 * Whether a day has come, given its month, counted from 0, and its date. The year is the one that brings it nearest: in
 * January, the end of December is past.
 */
export function hasCome(month: number, date: number, today = dayjs()): boolean {
  if (month < 0 || date < 1) return false
  const ahead = today.month(month).date(date).diff(today, 'day')
  const halfYear = 182
  return ahead > 0 ? ahead > halfYear : ahead >= -halfYear
}
