/** A customer as the student lists show it, and the figures that each kind of list adds. */
import { decodeNickname, type Label, type LabelGroup } from '../record/customer'
import type { CustomerAnswer } from '../record/operations'

/** By example, for the operations that answer with such rows. The figures stay texts: they are shown as they come. */
export const studentRow = {
  id: 0,
  name: '',
  userNickName: '',
  nickName: '',
  visitorId: '',
  avatarUrl: '',
  headImg: '',
  /** The stage as text; some lists send "毛名单" in its place. */
  studentType: '',
  sex: 0,
  birthdayDate: '',
  tel: '',
  orgName: '',
  followStatus: 0,
  followTime: '',
  /** 1: a trial lesson is booked. */
  experienceState: 0,
  /** 2 suspended, 3 lost. */
  studyStatus: 0,
  intentionality: '',
  /** Label groups, as JSON text. */
  tags: '',
  /** The customer's staff; `m` 1: a main owner, 0: a follower. */
  follows: [{ id: 0, n: '', m: 0 }],
  bindGzhStatus: 0,
  sid: '',
  yxd: '',
  cql: '',
  days: '',
  stopTime: '',
  attendanceTotal: '',
  sumClasscount: '',
  scClasscount: '',
  scArrearscount: '',
  countAttendance: '',
  countKeXiao: '',
  customerSource: '',
  lastLoginSource: '',
  activityBillName: '',
  day_summary: '',
  time_summary: '',
  sumTruetotalprice: '',
  sumArrearsMoney: '',
  totalprice: '',
  start_time: '',
  formalTime: '',
  runOffTime: '',
  minValidityTime: '',
  maxValidityTime: '',
  yaoYueTime: '',
  tiYanTeacher: '',
  yuekeTime: '',
  course_name: '',
  teacher_name: '',
}

export type StudentRow = typeof studentRow

/** What operations of student lists answer. */
export const studentPage = { page: { data: [studentRow] } }

export const nameOf = ({ name, userNickName, nickName, visitorId }: StudentRow) =>
  name || decodeNickname(userNickName || nickName) || visitorId || '未授权用户'

/** Labels as a row holds them. */
export const toTags = (labels: Label[] | LabelGroup[]) =>
  JSON.stringify(
    labels.map((label) =>
      'tagName' in label ? { name: label.title, color: label.color, tags: [label.tagName] } : label,
    ),
  )

/** What a row shows of a customer's record. */
export const fromRecord = ({ bean, followUsers, customerTags }: CustomerAnswer): Partial<StudentRow> => ({
  name: bean.name,
  sex: Number(bean.sex),
  birthdayDate: bean.birthdayDateStr,
  tel: bean.tel,
  studyStatus: bean.studyStatus,
  intentionality: bean.intentionality,
  tags: toTags(customerTags),
  follows: followUsers.map(({ userId, trueName, m }) => ({ id: userId, n: trueName, m })),
  // Some lists name the first stage in words, and a campus need not be the customer's own.
  ...(bean.studentType && { studentType: String(bean.studentType) }),
  ...(bean.orgName && { orgName: bean.orgName }),
})

/** What decides under which tabs of a list a customer counts. */
export const standingOf = ({ studentType, studyStatus, follows }: StudentRow) =>
  JSON.stringify([studentType, studyStatus, follows.map(({ id, m }) => [id, m]).sort()])

type Figure = (row: StudentRow) => string

const dateOf = (time: string) => time.split(' ')[0]!.replaceAll('-', '/')
const minutesOf = (time: string) =>
  time ? time.replaceAll('-', '/').slice(0, Math.max(0, time.lastIndexOf(':'))) : '暂无'
const isAmount = (amount: string) => Number(amount) !== 0

const hoursLeft: Figure = ({ sumClasscount }) => `剩余课时：${sumClasscount || 0}`
const warnedHours: Figure = ({ scClasscount }) => `剩余课时：${scClasscount || 0}`
const attendances: Figure = ({ countAttendance }) => `出勤次数：${countAttendance}`
const lessonTime: Figure = ({ start_time }) => `时间：${minutesOf(start_time)}`

const absence = (days: string) => (Number(days) === 0 ? '正常出勤' : `${days}天未出勤`)
const attendance: Figure = ({ days, stopTime }) =>
  [days && Number(days) >= 0 && absence(days), !stopTime && '未出勤'].filter(Boolean).join(' ')

/** Kinds that show these two figures and no other. */
const pairs: [kinds: string[], first: Figure, second: Figure][] = [
  [
    ['累计学员人数', '累计学员', '我的学员', '在读学员'],
    ({ attendanceTotal }) => `耗课数：${attendanceTotal || 0}`,
    hoursLeft,
  ],
  [['续费预警0'], warnedHours, ({ scArrearscount }) => `欠课课时：${scArrearscount || 0}`],
  [['新增毛名单'], ({ followTime }) => followTime && '最后跟进', ({ followTime }) => followTime],
  [['超7天未出勤', '超14天未出勤', '超30天未出勤'], attendance, hoursLeft],
  [['出勤学员'], attendances, hoursLeft],
]

/** For every other kind, in the order in which they are shown. Without kinds a figure belongs to all. */
const figures: [kinds: string[] | null, figure: Figure][] = [
  [null, ({ yxd, cql }) => (Number(yxd) === 5 && cql ? absence(cql) : '')],
  [['2', '未出勤学员'], attendance],
  [['已绑定学员'], boundTo],
  [
    ['', '新签学员', '新增名单', '新报学员'],
    ({ lastLoginSource, customerSource }) => `来源：${lastLoginSource || customerSource || '未知'}`,
  ],
  [
    ['诺访学员', '邀约人数'],
    ({ day_summary, time_summary }) => day_summary && `时间：${day_summary} ${time_summary}`,
  ],
  [['活动毛名单'], ({ activityBillName }) => activityBillName],
  [['续费预警'], warnedHours],
  [
    ['体验课销课人次', '不限课时核销', '总核销课时', '限课时核销'],
    ({ countKeXiao }) => `课时：${countKeXiao}`,
  ],
  [['续费学员'], ({ sumTruetotalprice: sum }) => (isAmount(sum) ? `累计续费金额：￥${sum}` : '')],
  [['欠费学员', '累计欠费学员'], ({ sumArrearsMoney: sum }) => (isAmount(sum) ? `欠费金额：￥${sum}` : '')],
  [['到期学员'], ({ minValidityTime: time }) => time && `到期日期：${dateOf(time)}`],
  [['已转化学员'], ({ formalTime: time }) => time && `转化日期：${dateOf(time)}`],
  [['应出勤人次', '实际出勤人次', '约课人次'], lessonTime],
  [['流失学员'], ({ runOffTime }) => `时间：${minutesOf(runOffTime)}`],
  [['实际出勤学员'], attendances],
  [['耗课金额'], ({ totalprice }) => `耗课金额：￥${totalprice}`],
  [['约课学员'], ({ yuekeTime: time }) => time && `约课学员：${dateOf(time)}`],
  [['过期学员', '累计过期学员'], ({ maxValidityTime: time }) => time && `过期时间：${dateOf(time)}`],
  [['未排课学员'], () => '未排课'],
  [null, ({ yaoYueTime: time }) => time && `邀约：${minutesOf(time)}`],
  [null, ({ tiYanTeacher }) => tiYanTeacher && `教练：${tiYanTeacher}`],
  [['生日学员'], ({ birthdayDate }) => `日期：${dateOf(birthdayDate)}`],
]

function boundTo({ bindGzhStatus, sid }: StudentRow): string {
  return [bindGzhStatus === 1 && '公众号', sid && '小程序'].filter(Boolean).join(',')
}

/** What a list of this kind tells about a customer, beside what every list does. */
export function figuresOf(kind: string, row: StudentRow): string[] {
  const pair = pairs.find(([kinds]) => kinds.includes(kind))
  const wanted = pair
    ? [pair[1], pair[2]]
    : figures.flatMap(([kinds, figure]) => (!kinds || kinds.includes(kind) ? [figure] : []))
  return wanted.map((figure) => figure(row)).filter(Boolean)
}

/** The booked lesson, which one kind of list tells on a line of its own. */
export const bookingOf = (kind: string, { yuekeTime, course_name, teacher_name }: StudentRow) =>
  kind === '约课学员'
    ? `约课时间：${minutesOf(yuekeTime)} ，课程：${course_name} ，老师：${teacher_name}`
    : ''
