import type { Seeds } from '../school'
import { time } from '../time'
import type { BenchChoice, Notice } from './records'

/** The principal's role may see so much that she chose what her day needs. */
const principalMenu =
  '审批 缴费订单 数据统计 财务收入 财务支出 学员档案 班级管理 名单库 ' +
  '新建毛名单 报名缴费 课程表 跟进学员 通知公告 我的申请 活动订单 库存管理'
const principalBlocks = '通知公告 校长看板 我的喇叭客户 我的学员 库存管理'
const chosen = (names: string) => ({ workbenchText: JSON.stringify(names.split(' ')), opened: 1 })

const makeBenchChoices = () =>
  new Map<string, BenchChoice>([['21/1', { menu: chosen(principalMenu), blocks: chosen(principalBlocks) }]])

const makeNotices = (): Notice[] =>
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

export default {
  notices: ({ rows }) => (rows ? makeNotices() : []),
  benchChoices: makeBenchChoices,
  boardChoices: () => new Map(),
} satisfies Seeds
