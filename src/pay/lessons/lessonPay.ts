/** How the pay of a lesson is told. */
import type { LessonPay } from './operations'

const payRules: Partial<Record<number, string>> = {
  [-1]: '未设置课酬',
  0: '按基础课时费',
  1: '按人数课时',
  2: '按分成',
  3: '按助教',
  4: '按人工修改',
  5: '未签到待结算',
}
export const payRule = ({ class_pay_type: code = NaN }: Pick<LessonPay, 'class_pay_type'>) =>
  payRules[code] ?? ''

const signs: Partial<Record<number, string>> = { [-1]: '签到异常', 1: '已补签' }

/** Whether, when and where the teacher has signed in. Only lessons with an address ask for it. */
export function scheduleSign(one: LessonPay): string {
  if (!one.adress) return '-'
  if (!one.signId) return '未签到'
  const { signStatus = 0, time_state, time_minutes: minutes, distance_state, distance } = one
  const time =
    time_state === -1 && minutes !== undefined
      ? `（${minutes > 0 ? '早到' : '迟到'}${Math.abs(Math.trunc(minutes))}分钟）`
      : ''
  const place = distance_state === -1 ? `（距离${distance === undefined ? '' : `${distance}米`}）` : ''
  return (signs[signStatus] ?? '签到正常') + time + place
}

/** Missing where it is unknown how the sign-in stands. */
export function signColor({ signId, signStatus }: LessonPay): string | undefined {
  if (!signId || signStatus === -1) return 'var(--brand)'
  return signStatus === 0 || signStatus === 1 ? 'var(--good)' : undefined
}

/** How the hours of a student were taken. */
export const consumptions: Partial<Record<number, { text: string; color: string }>> = {
  0: { text: '正常销课', color: 'var(--good)' },
  1: { text: '补课', color: 'var(--info)' },
  2: { text: '课包冲减', color: '#e0559a' },
  3: { text: '欠课时', color: 'var(--brand)' },
}

const longest = 8
export const shortName = (name: string) => {
  const letters = [...name]
  return letters.length > longest ? `${letters.slice(0, longest).join('')}...` : name
}
