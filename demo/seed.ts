/** The demo school on the day it is opened. Made by rule, so that each start finds the same people. */
import dayjs from 'dayjs'
import type {
  BenchChoice,
  Campus,
  Classroom,
  Contact,
  Course,
  CoursePackage,
  Customer,
  LabelGroup,
  Lesson,
  Notice,
  Staff,
  StockAmount,
} from './records'

const surnames = [...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗']
const givenNames = [
  '子轩',
  '雨桐',
  '浩然',
  '欣怡',
  '宇航',
  '诗涵',
  '俊熙',
  '梓萱',
  '一诺',
  '思源',
  '可馨',
  '明哲',
  '若曦',
]
const pick = <T>(list: readonly T[], place: number) => list[place % list.length]!

export const date = (days = 0) => dayjs().add(days, 'day').format('YYYY-MM-DD')
export const time = (days: number, clock: string) => `${date(days)} ${clock}:00`
export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const campuses: Campus[] = [
  { orgId: 11, orgName: '星河湾校区' },
  { orgId: 12, orgName: '滨江校区' },
  { orgId: 13, orgName: '大学城校区' },
]

const person = (
  userId: number,
  username: string,
  trueName: string,
  roleIds: number[],
  orgIds: number[],
): Staff => ({
  userId,
  username,
  password: '123456',
  trueName,
  workNo: `XH${String(userId).padStart(4, '0')}`,
  tel: `138000010${userId}`,
  jobDate: `${date(-userId * 37)} 00:00:00`,
  avatarUrl: `avatar/${encodeURIComponent(trueName)}.svg`,
  roleIds,
  orgIds,
})

export const makeStaff = (): Staff[] => [
  person(21, 'principal', '林静', [1, 2], [11, 12, 13]),
  person(22, 'sales', '陈晓明', [2], [11, 12]),
  person(23, 'teacher', '周雨薇', [3], [11]),
  person(24, 'stock', '吴国强', [4], [11, 12, 13]),
  ...Array.from({ length: 28 }, (_, place) =>
    person(
      31 + place,
      `staff${place + 1}`,
      pick(surnames, place * 7 + 3) + pick(givenNames, place * 5 + 1),
      [place % 2 ? 3 : 2],
      [pick(campuses, place).orgId],
    ),
  ),
]

export const labelGroups: LabelGroup[] = [
  {
    name: '客户特征',
    color: 'rgb(228,70,59)',
    tags: ['重视教育', '价格敏感', '老学员推荐', '距离近'],
    type: 1,
  },
  { name: '兴趣方向', color: 'rgb(51,112,255)', tags: ['美术', '篮球', '编程', '舞蹈'], type: 1 },
  { name: '上课时间', color: 'rgb(111,66,193)', tags: ['平日晚上', '周六', '周日'], type: 1, single: true },
  { name: '休学原因', color: 'rgb(217,115,13)', tags: ['学业紧张', '身体原因', '外出旅行'], type: 4 },
  { name: '流失原因', color: 'rgb(100,106,115)', tags: ['搬家', '转其他机构', '时间冲突'], type: 5 },
  { name: '报名标签', color: 'rgb(43,164,113)', tags: ['活动报名', '续费', '转介绍'], type: 6 },
]

const levels = ['意向度高', '有希望', '不清楚意向', '有点黄了', '拒绝了', '']

/** Customers who brought in those that came on a recommendation. */
const introducers = [1001, 1011, 1001, 1019, 1004, 1001, 1011, 1006]

const makeContact = (place: number): Contact => ({
  id: 801 + place,
  name: `${pick(surnames, place * 3)}奶奶`,
  tel: `137${String(20000000 + place * 6007).slice(0, 8)}`,
  relationShip: '奶奶',
  job: '',
})

export function makeCustomers(count: number): Customer[] {
  return Array.from({ length: count }, (_, place): Customer => {
    const studentType = pick([2, 0, 1, 2, 0] as const, place)
    const inPool = studentType === 0 && place % 4 === 1
    const keeper = pick([22, 21, 23], place)
    const org = pick(campuses, Math.floor(place / 3))
    const followed = place % 3 !== 0
    const group = pick(labelGroups.slice(0, 2), place)
    return {
      id: 1001 + place,
      name: pick(surnames, place * 3) + pick(givenNames, place + Math.floor(place / 20)),
      studentType,
      studyStatus: studentType === 2 && place % 10 === 3 ? 2 : studentType === 2 && place % 15 === 8 ? 3 : 1,
      runOffStatus: studentType === 2 && place % 15 === 8 ? 1 : 0,
      courseSettled: 0,
      sex: pick([1, 2] as const, place),
      birthdayDate: date(-365 * (5 + (place % 9)) - (place % 60) * 11),
      tel: `139${String(10000000 + place * 7919).slice(0, 8)}`,
      mainName: `${pick(surnames, place * 3)}${place % 2 ? '女士' : '先生'}`,
      mainRelation: place % 2 ? '妈妈' : '爸爸',
      mainOccupation: pick(['医生', '公务员', '普通职员', ''], place),
      idCar: '',
      campus: pick(['星河小学', '滨江实验学校', '育才小学'], place),
      community: pick(['星河湾花园', '滨江壹号', '翠竹苑'], place),
      introducerId: place % 4 === 1 ? pick(introducers, (place - 1) / 4) : '',
      intentionality: studentType === 2 ? '' : pick(levels, place),
      tags: place % 3 ? JSON.stringify([{ ...group, tags: [pick(group.tags, place)] }]) : '',
      org_id: org.orgId,
      orgName: org.orgName,
      avatarUrl: '',
      sid: place % 5 ? '' : `mini${place}`,
      bindGzhStatus: place % 7 ? 0 : 1,
      customerSource: pick(['自然到访', '转介绍', '线上活动', 'APP新建名单'], place),
      createTime: time(-(place % 90), '09:30'),
      followTime: followed ? time(-(place % 12), '16:20') : '',
      followStatus: followed ? 1 : 0,
      // A lead has one follower and no main owner.
      mainOwners: studentType ? [keeper] : [],
      followers: studentType ? (place % 2 && keeper !== 23 ? [23] : []) : inPool ? [] : [keeper],
      contacts: place % 4 ? [] : [makeContact(place)],
      fxTime: studentType === 2 && place % 20 === 3 ? time(20, '10:00') : '',
    }
  })
}

export const makeCourses = (): Course[] => [
  { id: 51, name: '创意美术' },
  { id: 52, name: '少儿篮球' },
  { id: 53, name: '趣味编程' },
]

export function makeClasses(customers: Customer[]): Classroom[] {
  const students = customers.filter(({ studentType }) => studentType === 2)
  return makeCourses().flatMap((course, place) =>
    campuses.map((campus, row) => ({
      id: 61 + place * 3 + row,
      name: `${course.name}${row + 1}班`,
      courseId: course.id,
      teacherId: row === 0 ? 23 : 32 + place * 2,
      orgId: campus.orgId,
      studentIds: students
        .filter(({ org_id }, at) => org_id === campus.orgId && at % 3 === place)
        .map(({ id }) => id),
    })),
  )
}

const hours = [
  ['09:00', '10:30'],
  ['10:40', '12:10'],
  ['14:00', '15:30'],
  ['16:30', '18:00'],
  ['18:30', '20:00'],
] as const

/** Each student misses a lesson now and then. */
const awayFrom = (studentIds: number[], day: number) =>
  Object.fromEntries(
    studentIds.filter((id) => (id + day) % 9 === 0).map((id) => [id, pick([1, 2, 3] as const, id - day)]),
  )

/** Lessons from four weeks ago to a week ahead: each class meets every other day, and today all do. */
export function makeLessons(classes: Classroom[]): Lesson[] {
  const days = Array.from({ length: 36 }, (_, place) => place - 28)
  return days.flatMap((day) =>
    classes.flatMap((room, place): Lesson[] => {
      if (day && (day + 7 + place) % 2) return []
      const [start, end] = pick(hours, place)
      const finished = day < 0
      return [
        {
          id: 7001 + (day + 7) * 20 + place,
          classId: room.id,
          startTime: time(day, start),
          endTime: time(day, end),
          attended: finished ? room.studentIds : [],
          away: finished ? awayFrom(room.studentIds, day) : {},
          finished,
        },
      ]
    }),
  )
}

export function makePackages(customers: Customer[]): CoursePackage[] {
  return customers
    .filter(({ studentType }) => studentType === 2)
    .map((student, place) => ({
      id: 3001 + place,
      studentId: student.id,
      courseId: pick([51, 52, 53], place),
      packageName: pick(['年度课包48课时', '学期课包24课时', '体验课包8课时'], place),
      count: pick([48, 24, 8], place),
      left: Math.max(0, pick([48, 24, 8], place) - (place % 20)),
      price: pick([7680, 4080, 880], place),
      validityTime: time(30 + place * 5, '23:59'),
      settled: false,
      orderId: 9001 + place,
    }))
}

/** The principal's role may see so much that she chose what her day needs. */
const principalMenu =
  '审批 缴费订单 数据统计 财务收入 财务支出 学员档案 班级管理 名单库 ' +
  '新建毛名单 报名缴费 课程表 跟进学员 通知公告 我的申请 活动订单 库存管理'
const principalBlocks = '通知公告 校长看板 我的喇叭客户 我的学员 库存管理'
const chosen = (names: string) => ({ workbenchText: JSON.stringify(names.split(' ')), opened: 1 })

export const makeBenchChoices = () =>
  new Map<string, BenchChoice>([['21/1', { menu: chosen(principalMenu), blocks: chosen(principalBlocks) }]])

const goods: [name: string, format: string, amount: number][] = [
  ['美术工具箱', '', 26],
  ['训练服套装', '蓝色 110cm', 12],
  ['训练服套装', '蓝色 120cm', -3],
  ['训练服套装', '蓝色 130cm', 8],
  ['编程教材', '', 0],
  ['24色水彩颜料', '', 41],
  ['儿童画架', '', 6],
  ['5号篮球', '', 15],
  ['机器人主控板', '标准版', 4],
]

export const makeStock = (): StockAmount[] =>
  campuses.flatMap(({ orgId }, place) =>
    goods.map(([product_name, product_format, amount]) => ({
      orgId,
      product_name,
      product_format,
      amount: amount > 0 ? amount + place * 2 : amount,
    })),
  )

export const makeNotices = (): Notice[] =>
  [
    ['元旦放假安排', '1月1日至3日放假，4日正常上课。请各班老师提前通知家长并调整课表。'],
    ['新学期教材到货', '新学期教材已到星河湾校区仓库，请各校区库管本周内领取。'],
    ['本周五教研会', '本周五下午两点在星河湾校区二楼会议室召开教研会，请全体授课老师准时参加。'],
  ].map(([title = '', content = ''], place) => ({
    id: 401 + place,
    title,
    content: `<p>${content}</p>`,
    createTime: time(-place * 2, '10:00'),
    read: false,
  }))
