/** The weeks of the timetable, from Monday to Sunday. Days are texts such as "2024-03-05". */
import dayjs from 'dayjs'

export const today = () => dayjs().format('YYYY-MM-DD')

export const dayAfter = (day: string, days: number) => dayjs(day).add(days, 'day').format('YYYY-MM-DD')

export function weekOf(day: string): [monday: string, sunday: string] {
  const monday = dayAfter(day, -((dayjs(day).day() + 6) % 7))
  return [monday, dayAfter(monday, 6)]
}
