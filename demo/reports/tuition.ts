/** What lessons have taken of the tuition that was paid, by how they were bought. */
import * as tuition from '../../src/reports/tuition/operations'
import { accAdd } from '../../src/shell/numbers'
import { pageOf, reply, sumOf, type School } from '../school'
import { echo, spanOf } from '../workbench/boards'
import { sightOf, spendingIn, type Spending } from '../workbench/figures'

const partOf = ({ bought }: Spending) =>
  bought?.unlimited ? '不限课时课包' : bought?.packageName === '按课时购买' ? '直接购买课时' : '限课时课包'

type Asked = Record<'orgIds' | 'tabnum' | 'date1' | 'date2', string>

const paidLessons = (school: School, fields: Asked) =>
  spendingIn(sightOf(school, fields.orgIds, spanOf(fields))).filter(({ money }) => money)

/** One line for each day and whatever else tells lines apart, the last day first. */
function addedUp(spending: Spending[], keyOf: (one: Spending) => unknown) {
  const groups = new Map<string, Spending[]>()
  for (const one of spending) {
    const key = `${one.lesson.startTime.slice(0, 10)} ${String(keyOf(one))}`
    groups.set(key, [...(groups.get(key) ?? []), one])
  }
  return [...groups.values()]
    .map((group) => {
      const { lesson, student, bought } = group[0]!
      return {
        date_index: lesson.startTime.slice(0, 10).replaceAll('-', ''),
        studentName: student.name,
        studentId: String(student.id),
        packageName: bought!.packageName,
        package_id: String(bought!.id),
        money: String(sumOf(group.map(({ money }) => money))),
        hours: String(group.map((one) => one.hours).reduce(accAdd, 0)),
        times: String(group.length),
      }
    })
    .sort((a, b) => b.date_index.localeCompare(a.date_index))
}

export default [
  reply(tuition.findTuition, ({ school, fields }) => {
    const spending = paidLessons(school, fields)
    const sum = (part: string) =>
      sumOf(spending.filter((one) => partOf(one) === part).map(({ money }) => money))
    const { beginDateStr: beginTime, endDateStr: endTime } = echo(spanOf(fields))
    const bean = {
      classCount: sum('直接购买课时'),
      packageCount: sum('限课时课包'),
      packageCounU: sum('不限课时课包'),
    }
    return { beginTime, endTime, bean }
  }),
  reply(tuition.findTuitionRows, ({ school, fields }) => {
    const byPackage = fields.menuTab === '1'
    const rows = addedUp(
      paidLessons(school, fields).filter((one) => partOf(one) === fields.pagedata),
      ({ student, bought }) => (byPackage ? bought!.packageName : student.id),
    )
      .filter((row) => (byPackage ? row.packageName : row.studentName).includes(fields.find_package_data))
      .map((row) => ({ ...row, total_money: row.money, total_hour: byPackage ? row.hours : row.times }))
    const { beginDateStr: beginTime, endDateStr: endTime } = echo(spanOf(fields))
    return { beginTime, endTime, page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(tuition.findTuitionLines, ({ school, fields }) => {
    const { studentId, packageId } = fields
    const name = school.packages.find(({ id }) => id === Number(packageId))?.packageName
    const rows = addedUp(
      paidLessons(school, fields)
        .filter((one) => partOf(one) === fields.pagedata)
        .filter(({ student, bought }) =>
          Number(studentId) ? student.id === Number(studentId) : bought!.packageName === name,
        ),
      ({ student, bought }) => `${student.id} ${bought!.id}`,
    ).map((row) => ({ ...row, class_money: row.money, class_hour: row.hours }))
    const { beginDateStr: beginTime, endDateStr: endTime } = echo(spanOf(fields))
    return { beginTime, endTime, page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
]
