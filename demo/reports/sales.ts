/** Who sold and taught how much. Figures, ranks, charts and the lists behind them all count these. */
import { accAdd } from '../../src/shell/numbers'
import { sumOf, type School } from '../school'
import { paymentsFor, sharesIn, sightOf, spendingIn, type Sight, type Visit } from '../workbench/figures'

export const salesAt = (sight: Sight) => sumOf(paymentsFor(sight).map(({ record }) => record.paymoney))

/** Rows by whom or what they belong to, those with the largest sum first. */
function ranked<T>(rows: readonly T[], keyOf: (row: T) => number, amountOf: (row: T) => number) {
  const groups = new Map<number, T[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return [...groups]
    .map(([id, own]) => ({ id, own, sum: sumOf(own.map(amountOf)) }))
    .filter(({ sum }) => sum > 0)
    .sort((one, other) => other.sum - one.sum)
}

function portraitOf({ staff }: School, id: number) {
  const { trueName = '', avatarUrl = '' } = staff.find(({ userId }) => userId === id) ?? {}
  return { id, trueName, avatarUrl }
}

export const rankSellers = (sight: Sight) =>
  ranked(
    sharesIn(sight),
    ({ salemanid }) => salemanid,
    ({ amount }) => amount,
  ).map(({ id, sum }) => ({ ...portraitOf(sight.school, id), sumPerformance: sum }))

export function rankTeachers(sight: Sight) {
  const teacherOf = ({ lesson }: Visit) => lesson.teacherId
  const spent = ranked(spendingIn(sight), teacherOf, ({ money }) => money)
  return ranked(sight.present, teacherOf, () => 1).map(({ id, sum }) => ({
    ...portraitOf(sight.school, id),
    countAttendance: sum,
    totalprice: spent.find((one) => one.id === id)?.sum ?? 0,
  }))
}

export const rankStudents = (sight: Sight) =>
  ranked(
    spendingIn(sight),
    ({ student }) => student.id,
    ({ money }) => money,
  ).map(({ id, own, sum }) => ({
    student_id: id,
    studentName: own[0]!.student.name,
    avatarUrl: own[0]!.student.avatarUrl,
    totalprice: sum,
    totalHour: own.map(({ hours }) => hours).reduce(accAdd, 0),
  }))

/** One campus alone has no rank: it is told among all of them. */
function rankCampuses(school: School, orgIds: string, { span }: Sight, amountOf: (sight: Sight) => number) {
  const chosen = school.campuses.filter(({ orgId }) => orgIds.split(',').includes(String(orgId)))
  return ranked(
    chosen.length > 1 ? chosen : school.campuses,
    ({ orgId }) => orgId,
    ({ orgId }) => amountOf(sightOf(school, String(orgId), span)),
  ).map(({ id, own, sum }, place) => ({ id, sum, rownum: place + 1, name: own[0]!.orgName }))
}

export const rankSellingCampuses = (school: School, orgIds: string, sight: Sight) =>
  rankCampuses(school, orgIds, sight, salesAt).map(({ name, sum, ...row }) => ({
    ...row,
    sys_org: name,
    sumPerformance: sum,
  }))

export const rankTeachingCampuses = (school: School, orgIds: string, sight: Sight) =>
  rankCampuses(school, orgIds, sight, ({ present }) => present.length).map(({ name, sum, ...row }) => ({
    ...row,
    sys_org_name: name,
    countAttendance: sum,
  }))
