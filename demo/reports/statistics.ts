/** The tables of the statistics, over what the boards count too. */
import dayjs from 'dayjs'
import * as statistics from '../../src/reports/statistics/operations'
import { accAdd } from '../../src/shell/numbers'
import { salesOf, type Sale } from '../marketing/sales'
import { daysLeft, freeHours, stateOf } from '../orders/packages'
import { reply, sumOf, type School } from '../school'
import { staffName } from '../shell/people'
import { echo, spanOf } from '../workbench/boards'
import { campusIds, figuresAt, hoursIn, sightOf, spendingIn, type Spending } from '../workbench/figures'

interface Asked {
  timenum: string
  beginTime: string
  endTime: string
  orgIds: string
}
const codes = ['-1', '0', '5', '1', '6', '2', '4']
const spanFor = ({ timenum, beginTime, endTime }: Asked) =>
  spanOf({ tabnum: codes[Number(timenum)]!, date1: beginTime, date2: endTime })
const daysOf = (fields: Asked) => {
  const { beginDateStr: beginTime, endDateStr: endTime } = echo(spanFor(fields))
  return { beginTime, endTime }
}

type Row = Record<string, string>
type Sorting = Record<'sortName' | 'sortType', string>

/** Sorted as asked, with the sums of the columns that are named. */
function tableOf(rows: Row[], { sortName, sortType }: Sorting, sums: Record<string, string>) {
  const direction = sortType === '1' ? -1 : 1
  return {
    ...Object.fromEntries(
      Object.entries(sums).map(([total, field]) => [
        total,
        String(rows.map((row) => Number(row[field])).reduce(accAdd, 0)),
      ]),
    ),
    data: rows.sort((a, b) => direction * (Number(a[sortName]) - Number(b[sortName]))),
  }
}

/** 0 counted packages, 1 unlimited ones, 2 trials. */
const isOfType = ({ place, bought }: Spending, type: string) =>
  type === '2' ? Boolean(place.trial) : !place.trial && Boolean(bought?.unlimited) === (type === '1')

function grouped<T>(rows: T[], keyOf: (row: T) => number): Map<number, T[]> {
  const groups = new Map<number, T[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return groups
}
const moneyIn = (spending: Spending[]) => String(sumOf(spending.map(({ money }) => money)))

/** The group buys of an activity; its teams are complete when nobody is missing. */
function groupBuys(school: School, activity: string | number) {
  const sales = salesOf(school).filter(({ campaign, teamId }) => campaign.id === Number(activity) && teamId)
  const isWon = ({ checkStatus }: Sale) => checkStatus !== -1
  return (own: (sale: Sale) => boolean) => {
    const all = sales.filter(own)
    const leaders = all.filter(({ id, teamId }) => id === teamId)
    return {
      won: all.filter(isWon).length,
      people: all.length,
      nopaypeople: all.filter(({ payTime }) => !payTime).length,
      opennum: leaders.length,
      successnum: leaders.filter(isWon).length,
    }
  }
}
const isWithin = ({ createTime }: Sale, { from, to }: { from: string; to: string }) =>
  createTime >= from && createTime < to

export default [
  reply(statistics.findActivityCampuses, ({ fields }) => ({ orgs: fields.orgs })),
  reply(statistics.findActivities, ({ school: { campaigns } }) => ({
    data: campaigns.filter(({ teamSize }) => teamSize).map(({ id, name }) => ({ id, name })),
  })),
  reply(statistics.countBySeller, ({ school, fields }) => {
    const count = groupBuys(school, fields.shopid)
    const campuses = campusIds(school, fields.orgIds)
    const data = school.staff
      .filter(
        ({ orgIds, trueName }) => campuses.includes(orgIds[0]!) && trueName.includes(fields.salesName ?? ''),
      )
      .map(({ userId, trueName, orgIds }) => {
        const { won, opennum } = count((sale) => sale.sellerId === userId && isWithin(sale, spanFor(fields)))
        const orgName = school.campuses.find(({ orgId }) => orgId === orgIds[0])?.orgName
        return { orgName, trueName, successnum: String(won), opennum: String(opennum) }
      })
      .filter(({ successnum, opennum }) => successnum !== '0' || opennum !== '0')
    return { ...daysOf(fields), data }
  }),
  reply(statistics.countByCampus, ({ school, fields }) => {
    const count = groupBuys(school, fields.shopid)
    const data = school.campuses
      .filter(({ orgId }) => campusIds(school, fields.orgIds).includes(orgId))
      .map(({ orgId, orgName }) => {
        const { won, opennum, people } = count(
          (sale) => sale.orgId === orgId && isWithin(sale, spanFor(fields)),
        )
        return { orgName, successnum: String(won), opennum: String(opennum), allcount: people }
      })
    return { ...daysOf(fields), data }
  }),
  reply(statistics.findCourseHours, ({ school, fields }) => {
    const sight = sightOf(school, fields.orgIds, spanFor(fields))
    const spent = spendingIn(sight).filter((one) => isOfType(one, fields.packageTypenum))
    const rows = [...grouped(spent, ({ student, lesson }) => student.id * 1000 + lesson.courseId).values()]
      .filter(([first]) => first!.student.name.includes(fields.name))
      .map((own) => {
        const { student, lesson } = own[0]!
        const held = sight.packages.filter(
          (one) => one.studentId === student.id && one.courseId === lesson.courseId && !one.unlimited,
        )
        return {
          student_name: student.name,
          course_name: school.courses.find(({ id }) => id === lesson.courseId)!.name,
          totalcount: String(held.map((one) => accAdd(one.count, freeHours(school, one))).reduce(accAdd, 0)),
          consumption_count_total: String(hoursIn(own)),
          arrears_classcount: '0',
          left_count_total: String(held.map(({ left }) => left).reduce(accAdd, 0)),
        }
      })
    const sums = {
      allTotalcount: 'totalcount',
      allConsumptioncount: 'consumption_count_total',
      arrears_classcount: 'arrears_classcount',
      allLeftcount: 'left_count_total',
    }
    return { ...daysOf(fields), ...tableOf(rows, fields, sums) }
  }),
  reply(statistics.findPackageDays, ({ school, fields }) => {
    const sight = sightOf(school, fields.orgIds, spanFor(fields))
    const spent = spendingIn(sight)
    const names = new Map(sight.customers.map(({ id, name }) => [id, name]))
    const rows = sight.packages
      .filter((one) => one.unlimited && stateOf(one) >= 0 && names.get(one.studentId)!.includes(fields.name))
      .map((one) => ({
        student_name: names.get(one.studentId)!,
        packageName: one.packageName,
        createDate: String(dayjs(one.validityTime).diff(one.effectiveTime, 'day') + 1),
        endDate: String(Math.max(0, daysLeft(one))),
        consumption: moneyIn(spent.filter(({ bought }) => bought === one)),
      }))
    return { ...daysOf(fields), ...tableOf(rows, fields, { consumption: 'consumption' }) }
  }),
  reply(statistics.findTaught, ({ school, fields }) => {
    const spent = spendingIn(sightOf(school, fields.orgIds, spanFor(fields))).filter((one) =>
      isOfType(one, fields.packageTypenum),
    )
    const rows = [...grouped(spent, ({ lesson }) => lesson.teacherId)]
      .map(([teacher, own]) => {
        const lessons = [...new Set(own.map(({ lesson }) => lesson))]
        const minutes = lessons.map(({ startTime, endTime }) => dayjs(endTime).diff(startTime, 'minute'))
        return {
          class_adviser: staffName(school, teacher),
          allStudentClass: String(minutes.reduce(accAdd, 0)),
          peopleNum: String(own.length),
          classhour: String(hoursIn(own)),
          allClassPay: moneyIn(own),
        }
      })
      .filter(({ class_adviser }) => class_adviser.includes(fields.userName))
    const sums = {
      allStudentClasscount: 'allStudentClass',
      allPeopleNumcount: 'peopleNum',
      allClassHourcount: 'classhour',
      allClassPaycount: 'allClassPay',
    }
    return { ...daysOf(fields), ...tableOf(rows, fields, sums) }
  }),
  reply(statistics.findCampusFigures, ({ school, fields }) => {
    const span = spanFor(fields)
    const rows = school.campuses
      .filter(({ orgId }) => campusIds(school, fields.orgIds).includes(orgId))
      .map(({ orgId, orgName }) => {
        const { 学费总收入: income } = figuresAt(school, String(orgId), span, ['学费总收入'])
        const sight = sightOf(school, String(orgId), span)
        const own = spendingIn(sight).filter((one) => isOfType(one, fields.packageTypenum))
        // An order is new whether or not finance has seen its money. A drop sells nothing.
        const made = sight.orders.filter(
          ({ createtime, verifyState, drop }) => sight.within(createtime) && verifyState === 1 && !drop,
        )
        return {
          sys_org_name: orgName,
          newMoney: String(income),
          orderNum: String(made.length),
          class_hour: String(hoursIn(own)),
          class_money: moneyIn(own),
        }
      })
    const sums = {
      allMoneycount: 'newMoney',
      allOrderNumDe: 'orderNum',
      allClassHourcount: 'class_hour',
      allClassMoneycount: 'class_money',
    }
    return { ...daysOf(fields), ...tableOf(rows, fields, sums) }
  }),
  reply(statistics.findCampusGroups, ({ school, fields }) => {
    const count = groupBuys(school, fields.id)
    const { beginDateTime: from, endDateTime } = fields
    const Rows = school.campuses.map(({ orgId, orgName }) => ({
      id: orgId,
      orgName,
      ...count((sale) => sale.orgId === orgId && isWithin(sale, { from, to: endDateTime || '9' })),
    }))
    const sum = (field: 'people' | 'nopaypeople' | 'opennum' | 'successnum') =>
      Rows.map((row) => row[field]).reduce(accAdd, 0)
    return {
      Rows,
      allPeopleNum: sum('people'),
      allPayPeopleNum: sum('people') - sum('nopaypeople'),
      allOpenNum: sum('opennum'),
      allSuccessNum: sum('successnum'),
    }
  }),
  reply(statistics.findSellerGroups, ({ school, fields }) => {
    const count = groupBuys(school, fields.id)
    return {
      Rows: school.staff
        .map(({ userId, trueName }) => ({
          orgName: trueName,
          ...count((sale) => sale.sellerId === userId && sale.orgId === Number(fields.orgid)),
        }))
        .filter(({ people }) => people),
    }
  }),
]
