import dayjs from 'dayjs'
import { pickRow } from '@/controls/pickers/pickRow'

/** The years that the school's books go back to, the newest first. */
export const years = () => Array.from({ length: dayjs().year() - 2019 }, (_, place) => dayjs().year() - place)

export async function pickYear(year: number): Promise<number | undefined> {
  const rows = years().map((id) => ({ id, name: `${id}年` }))
  const find = () => Promise.resolve({ rows })
  return (await pickRow({ title: '年份', value: { id: year }, find, placeholder: '' }))?.id
}
