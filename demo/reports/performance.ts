import * as operations from '../../src/reports/performance/operations'
import { $parseNumber } from '../../src/shell/numbers'
import { orderNumber } from '../orders/orders'
import { payFor } from '../pay/lessonPay'
import { countedPage, pageOf, Refused, reply, sumOf, type Call, type School } from '../school'
import { staffName } from '../shell/people'
import { describeLesson } from '../teaching/lessons'
import { echo, spanOf } from '../workbench/boards'
import { commissionOn, paymentsFor, sharesIn, sightOf, spendingIn, type Sight } from '../workbench/figures'
import { placeOf, spanOfMonths, trendOver } from './months'
import * as sales from './sales'

type Asked = Pick<Call<operations.Asked>, 'school' | 'fields'>

const sightFor = ({ school, fields }: Asked) => sightOf(school, fields.orgIds, spanOfMonths(fields))

/** The place of somebody among the ranked; 0 for none. */
const rankOf = (rows: { id: number }[], id: number) => rows.findIndex((row) => row.id === id) + 1

/** How many do the same work at some campuses. */
const colleagues = ({ staff }: School, orgIds: string, role: number) =>
  staff.filter(
    ({ roleIds, orgIds: own }) =>
      roleIds.includes(role) && own.some((id) => orgIds.split(',').includes(String(id))),
  ).length || 1
const [selling, teaching] = [2, 3]

/** The first three of the rank with this code. */
function top3Of(call: Asked & { fields: { listTabNum: string } }): Partial<operations.Honoured>[] {
  const { school, fields } = call
  const sight = sightFor(call)
  const ranks: Record<string, () => Partial<operations.Honoured>[]> = {
    0: () => sales.rankSellingCampuses(school, fields.orgIds, sight),
    1: () => sales.rankSellers(sight),
    2: () => sales.rankTeachingCampuses(school, fields.orgIds, sight),
    3: () => sales.rankTeachers(sight),
    4: () => sales.rankStudents(sight),
  }
  const rank = ranks[fields.listTabNum]
  if (!rank) throw new Refused('没有这个排行榜')
  return rank().slice(0, 3)
}

const rankPage = <R>(
  { pageNo, pageSize }: Record<'pageNo' | 'pageSize', string>,
  rows: R[],
  amountOf: (row: R) => number,
) => ({ page: countedPage(rows, pageNo, pageSize), gather: sumOf(rows.map(amountOf)) })

const dealsOf = (sight: Sight, rule: string) =>
  sight.payers(rule).map(({ paymoney, chargetime }) => ({
    ...placeOf(chargetime),
    sumOrderPaymoney: paymoney,
  }))

/** A page of what happened in a period, the newest first. */
function listed<R extends Record<T, string>, T extends string>(
  { span }: Sight,
  { pageNo, pageSize }: Record<'pageNo' | 'pageSize', string>,
  rows: R[],
  time: T,
) {
  rows.sort((one, other) => other[time].localeCompare(one[time]))
  return { ...echo(span), page: pageOf(rows, pageNo, pageSize) }
}

export default [
  reply(operations.findSalesFigures, ({ school, fields }) => {
    const sight = sightFor({ school, fields })
    const [id, rank] = [Number(fields.userId), sales.rankSellers(sight)]
    const own = sharesIn(sight).filter(({ salemanid }) => salemanid === id)
    const mine = sumOf(own.map(({ amount }) => amount))
    const all = sumOf(rank.map(({ sumPerformance }) => sumPerformance))
    const target = school.salesTargets.get(id)
    return {
      ...trendOver(fields, sight.span),
      myPerformance: mine,
      avgPerformance: $parseNumber(all / colleagues(school, fields.orgIds, selling)),
      targetPerformance: target === undefined ? undefined : { performance: target },
      myMoney: commissionOn(mine),
      myRank: rankOf(rank, id),
      top3: rank.slice(0, 3),
      chart: own.map(({ record, amount }) => ({
        ...placeOf(record.chargetime, { withYear: true }),
        sumPerformance: amount,
      })),
    }
  }),

  reply(operations.findCampusFigures, ({ school, fields }) => {
    const sight = sightFor({ school, fields })
    const rank = sales.rankSellingCampuses(school, fields.orgId, sight)
    const mine = sales.salesAt(sight)
    const all = sumOf(rank.map(({ sumPerformance }) => sumPerformance))
    return {
      ...trendOver(fields, sight.span),
      sumOrgPerformance: mine,
      avgPerformance: $parseNumber(all / school.campuses.length),
      sumOrgMoney: commissionOn(mine),
      orgRank: rankOf(rank, Number(fields.orgId)),
      top3: rank.slice(0, 3),
      chart: paymentsFor(sight).map(({ record }) => ({
        ...placeOf(record.chargetime, { withYear: true }),
        sumPerformance: record.paymoney,
      })),
    }
  }),

  reply(operations.findTeacherFigures, ({ school, fields }) => {
    const sight = sightFor({ school, fields })
    const [id, rank] = [Number(fields.followUserId), sales.rankTeachers(sight)]
    const visits = sight.present.filter(({ lesson }) => lesson.teacherId === id)
    const held = sight.lessons.filter(({ finished, startTime }) => finished && sight.within(startTime))
    const others = colleagues(school, fields.orgIds, teaching)
    return {
      ...trendOver(fields, sight.span),
      sumTeacherMoney: payFor(
        school,
        held.filter(({ teacherId }) => teacherId === id),
      ),
      avgTeacherMoney: $parseNumber(payFor(school, held) / others),
      sumAttendanceCount: visits.length,
      avgAttendanceCount: $parseNumber(sight.present.length / others),
      teacherRank: rankOf(rank, id),
      chart: visits.map(({ lesson }) => ({ ...placeOf(lesson.startTime), countAttendance: 1 })),
    }
  }),

  reply(operations.findDeals, ({ school, fields }) => {
    const top3 = top3Of({ school, fields })
    if (fields.searchType === '1') return { top3 }
    const sight = sightFor({ school, fields })
    const [chart0, chart1] = [dealsOf(sight, '新签收入'), dealsOf(sight, '续费收入')]
    return { ...trendOver(fields, sight.span), top3, chart: [...chart0, ...chart1], chart0, chart1 }
  }),
  reply(operations.findTop3, ({ school, fields }) => ({ top3: top3Of({ school, fields }) })),

  reply(operations.rankSellers, ({ school, fields }) =>
    rankPage(fields, sales.rankSellers(sightFor({ school, fields })), (row) => row.sumPerformance),
  ),
  reply(operations.rankCampuses, ({ school, fields }) => {
    const rows = sales.rankSellingCampuses(school, fields.orgIds, sightFor({ school, fields }))
    return rankPage(fields, rows, (row) => row.sumPerformance)
  }),
  reply(operations.rankTeachingCampuses, ({ school, fields }) => {
    const rows = sales.rankTeachingCampuses(school, fields.orgIds, sightFor({ school, fields }))
    return rankPage(fields, rows, (row) => row.countAttendance)
  }),
  reply(operations.rankTeachers, ({ school, fields }) =>
    rankPage(fields, sales.rankTeachers(sightFor({ school, fields })), (row) => row.countAttendance),
  ),
  reply(operations.rankStudents, ({ school, fields }) =>
    rankPage(fields, sales.rankStudents(sightFor({ school, fields })), (row) => row.totalprice),
  ),

  reply(operations.saveTarget, ({ school, fields }) => {
    const target = Number(fields.targetPerformance)
    if (!(target >= 0) || !fields.targetPerformance.trim()) throw new Refused('目标业绩必须是数字')
    school.salesTargets.set(Number(fields.userId), target)
    return {}
  }),

  reply(operations.findTakenLessons, ({ school, fields }) => {
    const sight = sightFor({ school, fields })
    const rows = spendingIn(sight)
      .filter(({ student }) => student.id === Number(fields.student_id))
      .map(({ lesson, student, money }) => ({
        ...describeLesson(school, lesson),
        studentName: student.name,
        start_time: lesson.startTime,
        totalprice: money,
      }))
    return listed(sight, fields, rows, 'start_time')
  }),

  reply(operations.findShares, ({ school, fields }) => {
    const sight = sightOf(school, fields.orgIds, spanOf(fields))
    const rows = sharesIn(sight)
      .filter(({ salemanid }) => !fields.salemanid || salemanid === Number(fields.salemanid))
      .map(({ order, record, salemanid, percentage, amount }) => ({
        order_id: order.id,
        order_num: orderNumber(order),
        sourceid: 1,
        percentage,
        student_name: order.content.name,
        sys_org: order.content.orderOrgName,
        salesman_name: staffName(school, salemanid),
        allPerformance: amount,
        create_time: record.chargetime,
      }))
    return listed(sight, fields, rows, 'create_time')
  }),

  reply(operations.findSales, ({ school, fields }) => {
    const sight = sightOf(school, fields.orgIds, spanOf(fields))
    const isSeller = ({ salemanid }: { salemanid: number }) => salemanid === Number(fields.salemanid)
    const rows = paymentsFor(sight)
      .filter(({ sale }) => !fields.salemanid || sale.content.orderSalemans.some(isSeller))
      .map(({ order, record }) => ({
        order_id: order.id,
        order_num: orderNumber(order),
        sourceid: 1,
        student_name: order.content.name,
        orgName: order.content.orderOrgName,
        orderType: order.content.orderType,
        remark: order.content.remark,
        paymoney: record.paymoney,
        chargetime: record.chargetime,
      }))
    return listed(sight, fields, rows, 'chargetime')
  }),
]
