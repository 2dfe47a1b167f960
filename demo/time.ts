/** Moments as the server writes them: "2024-03-05 10:00:00". */
import dayjs from 'dayjs'

const format = 'YYYY-MM-DD HH:mm:ss'

/** How far the school's clock is behind, in milliseconds. */
let behind = 0

/** The school's present. */
export const clock = () => dayjs().subtract(behind)

/** Lets something happen at another moment, as far as the school can tell. */
export function at<T>(moment: string, work: () => T): T {
  const before = behind
  behind = dayjs().diff(dayjs(moment))
  try {
    return work()
  } finally {
    behind = before
  }
}

export const date = (days = 0) => clock().add(days, 'day').format('YYYY-MM-DD')
export const time = (days: number, hour: string) => `${date(days)} ${hour}:00`
export const now = () => clock().format(format)

/** The same moment some days later. */
export const daysAfter = (moment: string, days: number) => dayjs(moment).add(days, 'day').format(format)
