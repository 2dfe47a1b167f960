import { accAdd, accSub, $parseNumber } from '@/shell/numbers'
import type { CourseRow } from './operations'

/** Hours used up: all that came in, less what is left and what went out by transfer or refund. */
export function consumedHours(course: CourseRow): number {
  const had = accAdd(course.totalcount, course.totalfreecount)
  const gone = accAdd($parseNumber(course.conversioncount), $parseNumber(course.refundcount))
  return $parseNumber(accSub(accSub(had, course.classcount), gone))
}
