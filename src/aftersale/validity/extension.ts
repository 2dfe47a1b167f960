/** Moving the last day of packages. Days are texts, and never moments in a time zone. */
import dayjs from 'dayjs'
import type { PackageRow } from './operations'

/** How a day is moved: 0 by a number of days, 1 to another day. */
export const ways = ['按天数延长', '重置结束日期']

export interface ExtensionLine {
  coursedetail_id: number
  extendType: number
  student_name: string
  course_name: string
  package_id: number
  packageName: string
  package_type: number
  effectiveTime: string
  validityTime: string
  /** This and the number of days always tell the same day. */
  newValidityTime: string
  validDays: number
}

export interface Extension {
  id: number
  org_id: number | string
  orgName: string
  reviewer_id: number
  reviewer: string
  extendType: 0
  default_extend_type: number
  validDays: number | ''
  validTime: string
  courseDetails: ExtensionLine[]
  dateFormat: 'yyyy-MM-dd'
}

/** "2024年06月30日" as "2024-06-30" */
const plainDay = (text: string) => text.replace('年', '-').replace('月', '-').replace('日', '')
const written = (day: dayjs.ConfigType) => dayjs(day).format('YYYY-M-D')
/** A day may come with a time, and summer time makes some days shorter. */
const daysBetween = (from: string, to: string) =>
  Math.round(dayjs(to).startOf('day').diff(dayjs(from).startOf('day'), 'day', true))

export const byDays = <L extends Pick<ExtensionLine, 'validityTime'>>(line: L, validDays: number) => ({
  ...line,
  validDays,
  newValidityTime: written(dayjs(line.validityTime).add(validDays, 'day')),
})
export const toDay = <L extends Pick<ExtensionLine, 'validityTime'>>(line: L, newValidityTime: string) => ({
  ...line,
  newValidityTime,
  validDays: daysBetween(line.validityTime, newValidityTime),
})

export interface Defaults {
  way: number
  days: number | ''
  day: string
}

/** A package as a line of the application; nothing when it has no days to move. */
export function lineOf(row: PackageRow, { way, days, day }: Defaults): ExtensionLine | undefined {
  if (!row.effectiveTimeStr || !row.validityTimeStr) return undefined
  const { student_name, course_name, package_id, packageName, package_type } = row
  const line = {
    coursedetail_id: row.id,
    extendType: way,
    student_name,
    course_name,
    package_id,
    packageName,
    package_type,
    effectiveTime: plainDay(row.effectiveTimeStr),
    validityTime: plainDay(row.validityTimeStr),
  }
  return way === 0 ? byDays(line, Number(days)) : toDay(line, written(day))
}
