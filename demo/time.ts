/** Moments as the server writes them: "2024-03-05 10:00:00". */
import dayjs from 'dayjs'

export const date = (days = 0) => dayjs().add(days, 'day').format('YYYY-MM-DD')
export const time = (days: number, clock: string) => `${date(days)} ${clock}:00`
export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/** The same moment some days later. */
export const daysAfter = (moment: string, days: number) =>
  dayjs(moment).add(days, 'day').format('YYYY-MM-DD HH:mm:ss')
