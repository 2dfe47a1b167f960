import { parseList } from '@/controls/lists/parseList'
import { $fullImgUrl } from '@/shell/session'
import type { FollowUp } from './operations'

/** The addresses of a follow-up's pictures. */
export const picturesOf = ({ visitRecordImgs }: FollowUp) =>
  parseList<string>(visitRecordImgs).map($fullImgUrl)

/** Who follows up next, and when; or who did. */
export function nextStep({ nextFollow, trueName, nextFollowTime }: FollowUp): string {
  if (nextFollow === 1) return `下次跟进：${trueName} ${nextFollowTime.slice(0, 16)}`
  if (nextFollow === 2) return `下次跟进：${trueName} 待定`
  return `跟进人：${trueName}`
}

/** The days as the server takes them: whole, or open where no day is chosen. */
export const daysToSend = ({ begin, end }: { begin: string; end: string }) => ({
  beginTime: begin && `${begin} 00:00:00`,
  endTime: end && `${end} 23:59:59`,
})
