/** Students whom somebody should talk to: those whose courses run out, and those with whom nobody has talked. */
import * as warnings from '../../src/reports/warnings/operations'
import { rowsFor } from '../customers/lists'
import type { Customer } from '../customers/records'
import { daysLeft, isLeft } from '../orders/packages'
import { pageOf, reply, type Call } from '../school'
import { hoursLeft, notFollowedFor, type Sight } from '../workbench/figures'
import { sightFor } from './people'

type Asked = Record<string, string>

/** Within the bounds; an open one holds nobody back. */
const isWithin = (value: number, least = '', most = '') =>
  (least === '' || value >= Number(least)) && (most === '' || value <= Number(most))

function runningOut(sight: Sight, fields: Asked) {
  const preset = Number(fields.clickStatus)
  const fits = (value: number, least?: string, most?: string) =>
    preset ? value < preset : isWithin(value, least, most)
  if (fields.ksCheckbox === '1') {
    const ends = sight.packages.filter((one) => {
      const days = daysLeft(one)
      return isLeft(one) && days >= 0 && fits(days, fields.minYxq, fields.maxYxq)
    })
    const ids = new Set(ends.map(({ studentId }) => studentId))
    return sight.studying.filter(({ id }) => ids.has(id))
  }
  // Nobody owes lessons, which `showArrearKs` would add: the roll refuses whoever has none left.
  const left = hoursLeft(sight)
  return sight.studying
    .filter(({ id }) => left.has(id) && fits(left.get(id)!, fields.minKs, fields.maxKs))
    .sort((a, b) => left.get(a.id)! - left.get(b.id)!)
}

const lastTalk = ({ followTime, createTime }: Customer) => followTime || createTime
const byLastTalk = (a: Customer, b: Customer) => lastTalk(a).localeCompare(lastTalk(b))

/** Whoever needs a talk most comes first. */
function warned({ school, user, fields }: Pick<Call, 'school' | 'user'> & { fields: Asked }) {
  const { userType = '', coachmanId, followName, scCourseName } = fields
  const type = userType || (coachmanId ? 'follow' : '')
  const sight = sightFor({ school, user, fields: { ...fields, type, coachmanId: '' } })
  const students =
    fields.pagedata === '未跟进预警'
      ? notFollowedFor(Number(fields.notFollowDays))(sight).sort(byLastTalk)
      : runningOut(sight, fields)
  const left = hoursLeft(sight)
  const rows = new Map(rowsFor(school, { courseName: scCourseName! }).map((row) => [row.id, row]))
  return students
    .flatMap(({ id }) => rows.get(id) ?? [])
    .filter(({ follows }) => !followName || follows.some(({ n }) => n === followName))
    .map((row) => ({
      ...row,
      scClasscount: String(left.get(row.id) ?? row.sumClasscount),
      scArrearscount: '0',
    }))
}

export default [
  reply(warnings.countWarned, (call) => ({ total: String(warned(call).length) })),
  reply(warnings.findWarned, (call) => ({
    page: pageOf(warned(call), call.fields.pageNo, call.fields.pageSize),
  })),
]
