import dayjs from 'dayjs'
import { orderTypes } from '../../src/orders/data'
import { accAdd } from '../../src/shell/numbers'
import * as boards from '../../src/workbench/boards/operations'
import type { Customer } from '../customers/records'
import { moneyFigures, rules, type Span } from '../finance/figures'
import { vouchersOf } from '../finance/vouchers'
import { hasCome } from '../orders/orders'
import { isHeld } from '../orders/packages'
import { read, reply, sumOf, type Json, type School } from '../school'
import type { Staff } from '../shell/records'
import { attendeesOf, hoursTaken, wasThere } from '../teaching/lessons'
import type { Classroom } from '../teaching/records'
import type { BoardChoice } from './records'

/** The days that a period code of the boards stands for. */
export function spanOf({ tabnum, date1, date2 }: Record<'tabnum' | 'date1' | 'date2', string>): Span {
  const today = dayjs().startOf('day')
  const monday = today.subtract((today.day() + 6) % 7, 'day')
  const month = today.startOf('month')
  const spans: Record<string, [dayjs.Dayjs, dayjs.Dayjs]> = {
    '-1': [today.subtract(1, 'day'), today],
    '0': [today, today.add(1, 'day')],
    '5': [monday.subtract(7, 'day'), monday],
    '1': [monday, monday.add(7, 'day')],
    '6': [month.subtract(1, 'month'), month],
    '2': [month, month.add(1, 'month')],
    '3': [today.startOf('year'), today.startOf('year').add(1, 'year')],
    '4': [dayjs(date1), dayjs(date2).add(1, 'day')],
  }
  const [from, to] = (spans[tabnum] ?? spans['0']!).map((day) => day.format('YYYY-MM-DD'))
  return { from: from!, to: to! }
}

export const echo = ({ from, to }: Span) => ({
  beginDateStr: dayjs(from).format('YYYY/MM/DD'),
  endDateStr: dayjs(to).subtract(1, 'day').format('YYYY/MM/DD'),
})

export const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 1000) / 10 : 0)
const daysAgo = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')

/** What was sold to some customers, by name. */
function salesTo(school: School, ids: Set<number>, within: (moment: string) => boolean) {
  const orders = school.orders.filter(
    ({ content, verifyState }) => ids.has(content.studentid) && verifyState !== -2,
  )
  // As the list shows them that these figures lead to.
  const made = orders.filter(
    ({ createtime, verifyState, financeState }) => within(createtime) && verifyState === 1 && financeState,
  )
  // Prepayments, and courses that were given up for others, came in with their own orders.
  const received = orders
    .filter(({ content }) => content.orderType !== orderTypes.prepayment)
    .flatMap(({ payRecords }) => payRecords)
    .filter((record) => hasCome(record) && ![1, 2].includes(record.record_type) && record.type === 1)
    .filter(({ chargetime }) => within(chargetime))
  const sales = sumOf(received.map(({ paymoney }) => paymoney))
  return {
    学员订单: made.length,
    订单汇总: made.length,
    我的订单汇总: made.length,
    销售业绩: sales,
    个人销售业绩: sales,
  }
}

/** Who stands behind the school's money, by the figures of the ledger. */
function payersAmong(school: School, ids: Set<number>, { from, to }: Span) {
  const vouchers = vouchersOf(school).filter(
    ({ student_id = 0, chargetime }) => ids.has(student_id) && chargetime < to,
  )
  const inSpan = vouchers.filter(({ chargetime }) => chargetime >= from)
  const students = (behind: typeof vouchers) => new Set(behind.map(({ student_id }) => student_id)).size
  const refunds = inSpan.filter(rules.订单退费支出!)
  return {
    新签学员: students(inSpan.filter(rules.新签收入!)),
    续费学员: students(inSpan.filter(rules.续费收入!)),
    扩科学员: students(inSpan.filter(rules.扩科收入!)),
    退费学员: students(refunds),
    退费金额: sumOf(refunds.map(({ paymoney }) => paymoney)),
    // Debts add up, whenever they were made.
    欠费学员: students(vouchers.filter(rules.学员欠款!)),
  }
}

/** The figures of some customers and classes in a span of days, by name. */
function figuresOf(school: School, customers: Customer[], classes: Classroom[], span: Span) {
  const within = (moment: string) => moment >= span.from && moment < span.to
  const ids = new Set(customers.map(({ id }) => id))
  const students = customers.filter(({ studentType }) => studentType === 2)
  const studying = students.filter(({ studyStatus }) => studyStatus === 1)
  const packages = school.packages.filter((one) => ids.has(one.studentId) && isHeld(one))
  const isPast = (moment: string) => moment < dayjs().format('YYYY-MM-DD HH:mm:ss')
  const newcomers = (type: number) =>
    customers.filter(({ studentType, createTime }) => studentType === type && within(createTime)).length

  const lessons = school.lessons.filter(({ classId }) => classes.some(({ id }) => id === classId))
  const held = lessons.filter(({ startTime }) => within(startTime) && isPast(startTime))
  const expected = held
    .flatMap(({ places }) => places.map(({ studentId }) => studentId))
    .filter((id) => ids.has(id))
  const there = (list: typeof lessons) => list.flatMap(attendeesOf).filter((id) => ids.has(id))
  const present = there(held)
  // A comment stays when the hours are given back, but nobody was there then.
  const comments = school.evaluations.filter(({ lessonId, studentId }) =>
    held.some((lesson) => lesson.id === lessonId && wasThere(lesson, studentId)),
  )
  const absentFor = (days: number) => {
    const seen = new Set(there(lessons.filter(({ startTime }) => startTime >= daysAgo(days))))
    return studying.filter(({ id }) => !seen.has(id)).length
  }
  const birthdays = customers.filter(({ birthdayDate }) => {
    const [, ...day] = birthdayDate.split('-')
    return [span.from, span.to].some((bound) => within([bound.slice(0, 4), ...day].join('-')))
  })
  const talks = school.followUps.filter(
    ({ studentId, createTime }) => ids.has(studentId) && within(createTime),
  )
  const guests = school.lessons
    .filter(({ startTime }) => within(startTime))
    .flatMap(({ places }) => places.filter(({ studentId, trial }) => trial && ids.has(studentId)))
    .map(({ studentId }) => studentId)
  const spentHours = held
    .flatMap((lesson) =>
      lesson.places.filter(({ studentId }) => ids.has(studentId)).map((place) => hoursTaken(lesson, place)),
    )
    .reduce(accAdd, 0)

  return {
    新增毛名单: newcomers(0),
    活动毛名单: customers.filter(
      ({ customerSource, createTime }) => customerSource === '线上活动' && within(createTime),
    ).length,
    新增体验学员: newcomers(1),
    当前新增学员: newcomers(2),
    邀约人数: talks.filter(({ followStage }) => followStage === '已邀约').length,
    沟通人数: new Set(talks.map(({ studentId }) => studentId)).size,
    回访记录: talks.length,
    '15天未跟进': customers.filter(({ followTime }) => followTime < daysAgo(15)).length,
    喇叭客户: new Set(customers.map(({ introducerId }) => introducerId).filter(Boolean)).size,
    '30天到期学员': packages.filter(
      ({ validityTime }) => validityTime < daysAgo(-30) && !isPast(validityTime),
    ).length,
    累计过期学员: packages.filter(({ validityTime }) => isPast(validityTime)).length,
    生日学员: birthdays.length,
    累计学员: students.length,
    在读学员: studying.length,
    累计体验学员: customers.filter(({ studentType }) => studentType > 0).length,
    休学学员: students.filter(({ studyStatus }) => studyStatus === 2).length,
    流失学员: students.filter(({ studyStatus }) => studyStatus === 3).length,
    应出勤人次: expected.length,
    实际出勤人次: present.length,
    出勤率: percent(present.length, expected.length),
    出勤学员: new Set(present).size,
    未出勤学员: new Set(expected.filter((id) => !present.includes(id))).size,
    超7天未出勤: absentFor(7),
    超14天未出勤: absentFor(14),
    超30天未出勤: absentFor(30),
    总核销课时: spentHours,
    消耗学费: spentHours * 160,
    剩余课时: sumOf(packages.map(({ left }) => left)),
    续费预警: packages.filter(({ left }) => left > 0 && left <= 5).length,
    欠课时学员: packages.filter(({ left }) => left === 0).length,
    未跟进预警: studying.filter(({ followTime }) => followTime < daysAgo(10)).length,
    未排课学员: studying.filter(({ id }) => !classes.some(({ studentIds }) => studentIds.includes(id)))
      .length,
    约课学员: new Set(guests).size,
    平均满员率: percent(sumOf(classes.map(({ studentIds }) => studentIds.length)), classes.length * 6),
    待点评学员: present.length - comments.filter(({ studentId }) => ids.has(studentId)).length,
    回评率: percent(comments.filter(({ reply }) => reply).length, comments.length),
    学员绑定率: percent(students.filter(({ bindGzhStatus }) => bindGzhStatus).length, students.length),
    本月上课数: lessons.filter(({ startTime }) => startTime.startsWith(dayjs().format('YYYY-MM'))).length,
    本月课酬: lessons.filter(({ startTime }) => startTime.startsWith(dayjs().format('YYYY-MM'))).length * 120,
    ...salesTo(school, ids, within),
    ...payersAmong(school, ids, span),
  }
}

/** The figures of some campuses, the school's money included. */
function figuresAt(school: School, orgIds: string, span: Span) {
  const { customers, classes } = inCampuses(school, orgIds)
  const ids = orgIds.split(',').map(Number)
  const thisYear = { from: dayjs().format('YYYY-01-01'), to: dayjs().add(1, 'month').format('YYYY-MM-01') }
  return {
    ...figuresOf(school, customers, classes, span),
    ...moneyFigures(school, ids, span),
    // The page behind it begins with this year too.
    现金余额: moneyFigures(school, ids, thisYear).现金余额!,
  }
}

const inCampuses = (school: School, orgIds: string) => {
  const ids = orgIds.split(',').map(Number)
  return {
    customers: school.customers.filter(({ org_id }) => ids.includes(org_id)),
    classes: school.classes.filter(({ orgId }) => ids.includes(orgId)),
  }
}

/** The figures asked for, with 0 for those that the school has nothing to count for. */
const pickFigures = (options: Json<string[]>, figures: Record<string, number>, suffix = '') =>
  Object.fromEntries(read(options).map((name) => [name + suffix, figures[name] ?? 0]))

function choiceOf({ boardChoices }: School, { userId }: Staff): BoardChoice {
  const choice = boardChoices.get(userId) ?? {
    hiddenSales: [],
    hiddenTeaching: [],
    key: ['在读学员', '销售业绩', '出勤率', '新增毛名单', '续费预警', '总收入'],
  }
  boardChoices.set(userId, choice)
  return choice
}

const terms = [
  ['毛名单', '留下过联系方式、还没有上过体验课的潜在客户。'],
  ['应出勤人次', '所选时间内已排课程的学员人次，请假学员计算在内。'],
  ['实际出勤人次', '所选时间内点名为出勤的学员人次。'],
  ['出勤率', '实际出勤人次 ÷ 应出勤人次。'],
  ['续费预警', '剩余课时不多于5节的在读学员。'],
  ['未跟进预警', '超过10天没有回访记录的在读学员。'],
  ['平均满员率', '各班级在班人数 ÷ 班级容量的平均值。'],
  ['消耗学费', '所选时间内已核销课时对应的学费。'],
].map(([title = '', content = '']) => ({ title, content }))

const groupReply = (group: keyof typeof boards.findGroupFigures) =>
  reply(boards.findGroupFigures[group], ({ school, fields }) => {
    const figures = (span: Span) => pickFigures(fields.options, figuresAt(school, fields.orgIds, span))
    const span = spanOf(fields)
    return { ...echo(span), '0': figures(span), '-1': figures(spanOf({ ...fields, tabnum: '-1' })) }
  })

export default [
  reply(boards.findTerms, ({ fields }) => ({
    data: terms.filter(({ title, content }) => (title + content).includes(fields.keyWord)),
  })),
  reply(boards.findHiddenFigures, ({ school, user }) => {
    const { hiddenSales, hiddenTeaching } = choiceOf(school, user)
    return { salesList: hiddenSales, eduList: hiddenTeaching }
  }),
  reply(boards.saveHiddenSalesFigures, ({ school, user, fields }) => ({
    list: (choiceOf(school, user).hiddenSales = read(fields.options)),
  })),
  reply(boards.saveHiddenTeachingFigures, ({ school, user, fields }) => ({
    list: (choiceOf(school, user).hiddenTeaching = read(fields.options)),
  })),
  reply(boards.findOwnFigures, ({ school, user: { userId }, fields }) => {
    const { customers, classes } = inCampuses(school, fields.orgIds)
    const span = spanOf(fields)
    const followed = customers.filter(({ mainOwners, followers }) =>
      [...mainOwners, ...followers].includes(userId),
    )
    const rooms = classes.filter(({ teacherId }) => teacherId === userId)
    const taught = customers.filter(({ id }) => rooms.some(({ studentIds }) => studentIds.includes(id)))
    return {
      bean: {
        ...echo(span),
        ...pickFigures(fields.options0, figuresOf(school, followed, classes, span), '0'),
        ...pickFigures(fields.options1, figuresOf(school, taught, rooms, span), '1'),
      },
    }
  }),
  reply(boards.findKeyChoice, ({ school, user }) => ({ list: choiceOf(school, user).key })),
  reply(boards.saveKeyChoice, ({ school, user, fields }) => ({
    list: (choiceOf(school, user).key = read(fields.options)),
  })),
  reply(boards.findKeyFigures, ({ school, fields }) => {
    const span = spanOf(fields)
    return { ...echo(span), ...pickFigures(fields.options, figuresAt(school, fields.orgIds, span)) }
  }),
  groupReply('销售'),
  groupReply('教务'),
  groupReply('线上'),
  groupReply('财务'),
]
