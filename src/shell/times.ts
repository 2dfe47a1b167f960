/** Server times are texts such as "2024-03-05 10:00:00", which not every phone's `Date` reads. */
import dayjs from 'dayjs'

const hour = 3_600_000

/** How long ago something was, as chats write it. */
export function $renderChatTime(time: string | { time: string } | null | undefined): string {
  const text = typeof time === 'object' ? time?.time : time
  if (!text) return ''
  const then = dayjs(text)
  // A day may have 23 hours, or 25.
  const days = dayjs().diff(then, 'day')
  const elapsed = dayjs().diff(then)
  if (days >= 7) return then.format('M/DD')
  if (days >= 1) return `星期${'日一二三四五六'[then.day()]}`
  if (elapsed >= hour) return then.format('HH:mm')
  const minutes = Math.floor(elapsed / 60_000)
  return minutes >= 15 ? `${minutes}分钟前` : '刚刚'
}

/** Today moved by whole years: the range of most date pickers is 60 years back to 2 years ahead. */
export const yearsFromToday = (years: number) => dayjs().add(years, 'year').format('YYYY-MM-DD')
