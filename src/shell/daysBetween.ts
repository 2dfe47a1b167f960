import dayjs from 'dayjs'

/** Whole days between two server dates, whichever comes first; nothing when one cannot be read. */
export function daysBetween(one: string, other: string): number | undefined {
  const days = Math.abs(dayjs(other.slice(0, 10)).diff(dayjs(one.slice(0, 10)), 'day'))
  return Number.isNaN(days) ? undefined : days
}
