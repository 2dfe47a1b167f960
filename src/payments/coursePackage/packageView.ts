/** How a course package is shown. */
import { $parseNumber, accAdd, accMul, accSub } from '@/shell/numbers'
import type { CoursePackage } from './operations'

const states: Partial<Record<number, string>> = {
  1: '生效中',
  0: '未生效',
  [-1]: '已结课',
  [-2]: '已过期',
  [-3]: '已退课',
  [-4]: '已转课',
  [-5]: '已作废',
  [-6]: '已清零',
  [-7]: '已转校',
}

export const getDetailStatus = (status: number) => states[status] ?? ''

interface Badge {
  text: string
  color: string
}

const yellow = '#e0a100'
const yellowGreen = '#7aa116'

export function badgesOf({ classcount_type, course_arrears, package_type }: CoursePackage): Badge[] {
  const imported = [3, 4].includes(classcount_type) ? [{ text: '导', color: '#FF5722' }] : []
  const kind = [
    package_type ? { text: '不限次', color: yellowGreen } : { text: '限次', color: yellow },
    { text: '欠', color: '#e4463b' },
    { text: '赠', color: 'var(--good)' },
    { text: '导', color: 'var(--good)' },
  ][course_arrears]
  return kind ? [...imported, kind] : imported
}

export const isCounted = ({ package_type }: CoursePackage) => package_type === 0

/** What is left besides the tuition: lessons, days, or how the package ended. */
export function leftOf(
  bought: CoursePackage,
): { text: string; kind: 'hours' | 'days' | 'state' } | undefined {
  const { detail_status, left_count, validityDays } = bought
  if (isCounted(bought)) return { text: `剩余：${left_count}课时`, kind: 'hours' }
  if (detail_status !== 0 && detail_status !== 1)
    return { text: getDetailStatus(detail_status), kind: 'state' }
  if (validityDays <= 0) return undefined
  return { text: `${detail_status ? '有效期剩余：' : '未生效，剩余：'}${validityDays}天`, kind: 'days' }
}

export function hoursOf({ classcount, count, freecount, left_count, ...one }: CoursePackage) {
  const bought = $parseNumber(accAdd(accMul(classcount, count), freecount))
  const refunded = $parseNumber(one.refundcount)
  const transferred = $parseNumber(one.conversioncount)
  const used = accSub(accSub(accSub(bought, left_count), refunded), transferred)
  return [
    ['购买：', bought],
    ['退课：', refunded],
    ['消耗：', $parseNumber(used)],
    ['转课：', transferred],
  ] as const
}
