/** Server times are texts such as "2024-03-05 10:00:00", which not every phone's `Date` reads. */
import dayjs from 'dayjs'

const day = 86_400_000
const hour = 3_600_000

/** How long ago something was, as chats write it. */
export function $renderChatTime(time: string | { time: string } | null | undefined): string {
  const text = typeof time === 'object' ? time?.time : time
  if (!text) return ''
  const then = dayjs(text)
  const elapsed = dayjs().diff(then)
  if (elapsed >= 7 * day) return then.format('M/DD')
  if (elapsed >= day) return `星期${'日一二三四五六'[then.day()]}`
  if (elapsed >= hour) return then.format('HH:mm')
  const minutes = Math.floor(elapsed / 60_000)
  return minutes >= 15 ? `${minutes}分钟前` : '刚刚'
}

/** Today moved by whole years: the range of most date pickers is 60 years back to 2 years ahead. */
export const yearsFromToday = (years: number) => dayjs().add(years, 'year').format('YYYY-MM-DD')
