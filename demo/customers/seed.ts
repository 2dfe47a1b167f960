import dayjs from 'dayjs'
import { givenName, pick, sexOf, surname, times } from '../made'
import type { Seeds } from '../school'
import { campuses } from '../shell/seed'
import { date, daysAfter, time } from '../time'
import type { Contact, Customer, FollowUp, Interaction, LabelGroup } from './records'
import { growthTypes, makeGrowthEntries } from './seedGrowth'

const labelGroups: LabelGroup[] = [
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
  { name: '报名标签', color: 'rgb(43,164,113)', tags: ['活动报名', '续费', '转介绍', '到访报名'], type: 6 },
  {
    name: '报课决策人',
    color: 'rgb(20,163,184)',
    tags: ['妈妈决定', '爸爸决定', '父母商量', '爷爷奶奶', '孩子自己'],
    type: 1,
    single: true,
  },
  {
    name: '客户异议',
    color: 'rgb(143,149,158)',
    tags: ['价格偏高', '路程太远', '时间不合适', '效果存疑', '孩子不愿意', '再考虑考虑'],
    type: 1,
  },
]

const levels = ['意向度高', '有希望', '不清楚意向', '有点黄了', '拒绝了', '']

/** Customers who brought in those that came on a recommendation. */
const introducers = [1001, 1011, 1001, 1019, 1004, 1001, 1011, 1006]

const makeContact = (place: number): Contact => ({
  id: 801 + place,
  name: `${surname(place * 3)}奶奶`,
  tel: `137${String(20000000 + place * 6007).slice(0, 8)}`,
  relationShip: '奶奶',
  job: '',
})

function makeCustomers(count: number): Customer[] {
  return times(count, (place): Customer => {
    const studentType = pick([2, 0, 1, 2, 0] as const, place)
    const inPool = studentType === 0 && place % 4 === 1
    const keeper = pick([22, 21, 23], place)
    const org = pick(campuses, Math.floor(place / 3))
    const followed = place % 3 !== 0
    const isAway = studentType === 2 && place % 10 === 3
    const isLost = studentType === 2 && !isAway && place % 40 === 8
    const group = pick(labelGroups.slice(0, 2), place)
    const name = surname(place * 3) + givenName(place + Math.floor(place / 20))
    return {
      id: 1001 + place,
      name,
      studentType,
      studyStatus: isAway ? 2 : isLost ? 3 : 1,
      runOffStatus: isLost ? 1 : 0,
      courseSettled: 0,
      sex: sexOf(name),
      birthdayDate: date(-365 * (5 + (place % 9)) - (place % 60) * 11),
      tel: `139${String(10000000 + place * 7919).slice(0, 8)}`,
      mainName: `${surname(place * 3)}${place % 2 ? '女士' : '先生'}`,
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
      sid: place % 5 && place % 10 !== 1 ? '' : `mini${place}`,
      bindGzhStatus: place % 7 ? 0 : 1,
      customerSource: pick(['自然到访', '转介绍', '线上活动', 'APP新建名单'], place),
      createTime: time(-(place % 90), '09:30'),
      followTime: followed ? time(-(place % 12), '16:20') : '',
      // A lead has one follower and no main owner.
      mainOwners: studentType ? [keeper] : [],
      followers: studentType ? (place % 2 && keeper !== 23 ? [23] : []) : inPool ? [] : [keeper],
      contacts: place % 4 ? [] : [makeContact(place)],
      fxTime: studentType === 2 && place % 20 === 3 ? time(20, '10:00') : '',
      runOffTime: isLost ? time(-(place % 20), '15:00') : '',
    }
  })
}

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
        createTime: daysAfter(followTime, -row * 6),
      }
    }),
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

export default {
  customers: ({ rows }) => makeCustomers(rows),
  labelGroups: () => labelGroups,
  followUps: ({ customers }) => makeFollowUps(customers),
  interactions: ({ customers }) => makeInteractions(customers),
  growthTypes: ({ rows }) => (rows ? growthTypes : []),
  growthEntries: ({ customers }) => makeGrowthEntries(customers),
  guests: () => new Map(),
} satisfies Seeds
