/** What customers have behind them on the day the demo school is opened. */
import dayjs from 'dayjs'
import type {
  Classroom,
  CoursePackage,
  Customer,
  DepositChange,
  Evaluation,
  FollowUp,
  GiftBagOrder,
  GoodsLine,
  HourChange,
  Interaction,
  Lesson,
} from './records'
import { time } from './seed'

const pick = <T>(list: readonly T[], place: number) => list[place % list.length]!
const times = <T>(count: number, make: (place: number) => T) =>
  Array.from({ length: count }, (_, place) => make(place))
const days = (moment: string, count: number) => dayjs(moment).add(count, 'day').format('YYYY-MM-DD HH:mm:ss')

const talks = [
  ['电话', '已联系', '妈妈说孩子最近对画画很有兴趣，周末有空，想先了解课程安排。\n已发课程介绍。'],
  ['微信', '已邀约', '约了周六上午到校参观，提醒带上孩子平时的作品。'],
  ['面对面', '已体验', '体验课表现很投入，老师当场点评。家长关心路程，建议选星河湾校区。'],
  ['电话', '已联系', '家长在开会，约定晚上七点以后再联系。'],
  ['微信', '已体验', '发送了课堂照片，家长很满意，正在和爸爸商量上课时间。'],
  ['其他', '已成交', '沟通了续费方案，家长倾向年度课包。'],
] as const

/** The newest follow-up is the one that the customer's record tells of. */
const makeFollowUps = (customers: Customer[]): FollowUp[] =>
  customers.flatMap(({ id: studentId, followTime, mainOwners: [owner = 22] }, place) =>
    times(followTime ? 2 + (place % 13) : 0, (row): FollowUp => {
      const [communication, followStage, visitRecordMsg] = pick(talks, place + row)
      const nextFollow = row ? 0 : pick([1, 2, 0] as const, place)
      return {
        id: 11001 + place * 20 + row,
        studentId,
        communication,
        followStage,
        visitRecordMsg,
        visitRecordImgs: communication === '面对面' ? '["static/growth/体验课.svg"]' : '[]',
        nextFollow,
        nextFollowTime: nextFollow === 1 ? time(2 + (place % 5), '10:00') : '',
        userId: owner,
        createTime: days(followTime, -row * 6),
      }
    }),
  )

const remarks = [
  [5, '今天第一个完成作品，色彩搭配很大胆，继续保持。'],
  [4, '课堂专注度有提升，回家可以多练习基本功。'],
  [5, '主动帮助同学，小组合作很愉快。'],
] as const

const makeEvaluations = (classes: Classroom[], lessons: Lesson[]): Evaluation[] =>
  lessons
    .filter(({ finished }) => finished)
    .flatMap(({ id: lessonId, classId, away = {} }) =>
      (classes.find(({ id }) => id === classId)?.studentIds ?? [])
        .filter((studentId) => !away[studentId])
        .map((studentId) => ({ lessonId, studentId })),
    )
    .map(({ lessonId, studentId }, place) => {
      const [rating, content] = pick(remarks, lessonId + studentId)
      return { id: 12001 + place, lessonId, studentId, rating, content }
    })

/** Brings what was bought, attended and left of each package into line. */
const makeHourChanges = (packages: CoursePackage[], lessons: Lesson[]): HourChange[] =>
  packages.flatMap(({ id: packageId, studentId, count, left }, place) => {
    const used = lessons.filter(
      ({ attended, away = {} }) => attended.includes(studentId) && !away[studentId],
    ).length
    const added = left + used - count
    if (!added) return []
    const record_type = added > 0 ? 19 : 7
    return [
      {
        id: 13001 + place,
        packageId,
        record_type,
        class_hour: Math.abs(added),
        create_time: time(-40, '10:15'),
      },
    ]
  })

const studentsOf = (customers: Customer[]) => customers.filter(({ studentType }) => studentType === 2)

const makeGoodsLines = (customers: Customer[]): GoodsLine[] =>
  studentsOf(customers).flatMap(({ id: studentId }, place) =>
    times(place % 3, (row) => ({
      id: 14001 + place * 3 + row,
      studentId,
      orderId: 9001 + place,
      goodname: pick(['美术工具箱', '训练服套装', '编程教材'], place + row),
      shopFormat: pick(['', '蓝色 120cm', ''], place + row),
      count: 1 + (row % 2),
      price: pick([168, 239, 58], place + row),
      refund_state: 0,
    })),
  )

const makeGiftBagOrders = (customers: Customer[]): GiftBagOrder[] =>
  customers.flatMap(({ id: studentId }, place) =>
    times(place % 3 === 1 ? 1 + ((place * 7) % 12) : 0, (row) => ({
      id: 15001 + place * 12 + row,
      studentId,
      giftBagName: pick(['暑期体验礼包（含3节体验课与美术工具箱）', '秋季拼团礼包', '亲子活动门票'], row),
      wxOrderId: row % 4 === 3 ? '' : `42000${String(place * 7919 + row * 31).padStart(12, '0')}`,
      wxPayMoney: pick([99, 19.9, 38], row),
      refundMoney: row === 2 ? 38 : 0,
      isArtificial: 0 as const,
      payTime: row % 4 === 3 ? '' : time(-4 - row * 11, '20:18'),
      checkStatus: pick([1, 4, 2, 0], row),
    })),
  )

const makeDepositChanges = (customers: Customer[]): DepositChange[] =>
  studentsOf(customers).flatMap(({ id: studentId }, place) =>
    times((place + 3) % 4, (row) => ({
      id: 16001 + place * 4 + row,
      studentId,
      record_type: row % 2 ? (2 as const) : (1 as const),
      paymoney: row % 2 ? 320.5 : 1000 + row * 500,
      chargetime: time(-30 + row * 8, '15:06'),
    })),
  )

const steps = [
  '浏览了“创意美术”课程介绍',
  '观看了学员作品展',
  '点击了“预约体验课”',
  '查看了校区地址',
  '分享给好友',
]

/** Only customers with an account on the mini program leave traces there. */
const makeInteractions = (customers: Customer[]): Interaction[] =>
  customers
    .filter(({ sid }) => sid)
    .flatMap(({ id: studentId }, place) =>
      times(1 + (place % 4), (row) => {
        const createTime = time(-1 - row * 3, '19:30')
        const count = 1 + ((place + row * 2) % steps.length)
        return {
          id: 17001 + place * 5 + row,
          studentId,
          createTime,
          modifyTime: dayjs(createTime)
            .add(count * 95, 'second')
            .format('YYYY-MM-DD HH:mm:ss'),
          steps: steps.slice(0, count).map((m, at) => ({
            t: dayjs(createTime)
              .add(at * 95, 'second')
              .format('HH:mm:ss'),
            m,
          })),
        }
      }),
    )

export const makeHistory = (
  customers: Customer[],
  classes: Classroom[],
  lessons: Lesson[],
  packages: CoursePackage[],
) => ({
  followUps: makeFollowUps(customers),
  evaluations: makeEvaluations(classes, lessons),
  hourChanges: makeHourChanges(packages, lessons),
  goodsLines: makeGoodsLines(customers),
  giftBagOrders: makeGiftBagOrders(customers),
  depositChanges: makeDepositChanges(customers),
  interactions: makeInteractions(customers),
})
