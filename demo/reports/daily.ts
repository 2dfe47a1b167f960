/** The report that owners read at night: a day's figures, and how the month goes. */
import * as daily from '../../src/reports/daily/operations'
import { dayAfter, spanOfMonth } from '../../src/shell/days'
import type { Span } from '../finance/figures'
import { read, Refused, reply, type School } from '../school'
import { date } from '../time'
import { spanOf } from '../workbench/boards'
import { campusIds, figuresAt, sightOf } from '../workbench/figures'
import { rankSellers, rankSellingCampuses, rankTeachers } from './sales'

/** What the report calls the figures of the boards, where it has names of its own. */
const dayNames: Record<string, string> = {
  成交总额: '成交总额',
  新签成交额: '新签成交额',
  续费成交额: '续费成交额',
  耗课金额: '消耗学费',
  新增名单: '新增毛名单',
  沟通人数: '沟通人数',
  销售沟通: '沟通人数',
  邀约人数: '邀约人数',
  体验人数: '新增体验学员',
  准单数量: '准单数量',
  新报学员: '新签学员',
  续费学员: '续费学员',
  退费学员: '退费学员',
  到期学员: '30天到期学员',
  累计欠费学员: '欠费学员',
  喇叭客户: '喇叭客户',
  累计欠费金额: '累计欠费金额',
  累计过期学员: '累计过期学员',
  累计学员人数: '累计学员',
  课消人次: '实际出勤人次',
  销课人数: '实际出勤学员',
  应出勤人次: '应出勤人次',
  实际出勤人次: '实际出勤人次',
  学员出勤率: '出勤率',
  生日学员: '生日学员',
  约课人次: '约课学员',
  超7天未出勤: '超7天未出勤',
  超14天未出勤: '超14天未出勤',
  超30天未出勤: '超30天未出勤',
  剩余课时: '剩余课时',
  当前剩余课时: '剩余课时',
  课后未点评: '待点评学员',
  未排课学员: '未排课学员',
  商城订单: '商城订单',
  秒杀订单: '秒杀订单',
  拼团订单: '拼团订单',
  砍价订单: '砍价订单',
  商城成交额: '商城成交额',
  秒杀成交额: '秒杀成交额',
  拼团成交额: '拼团成交额',
  砍价成交额: '砍价成交额',
  在线成交额: '活动总收入',
}
/** Money is told of the month so far. */
const monthNames: Record<string, string> = {
  收入: '总收入',
  支出: '支出',
  应收款: '应收款',
  应付款: '应付款',
  现金余额: '现金余额',
}

function renamed(school: School, orgId: number, span: Span, names: Record<string, string>) {
  const figures = figuresAt(school, String(orgId), span, Object.values(names))
  return Object.fromEntries(Object.entries(names).map(([name, known]) => [name, figures[known]]))
}

const dayOf = (day: string) => spanOf({ tabnum: '4', date1: day, date2: day })

const dayRow = ({ paymoney, chargetime }: { paymoney: number; chargetime: string }) => ({
  dayIndex: Number(chargetime.slice(8, 10)),
  sumOrderPaymoney: paymoney,
})

/** What a reader keeps an eye on until he chooses himself. */
const usual = ['新增名单', '新报学员', '续费学员', '实际出勤人次', '超14天未出勤', '未排课学员', '收入']

function readerOf({ staff }: School, { dbKey, userId }: Record<'dbKey' | 'userId', string>): number {
  const reader = staff.find((one) => one.userId === Number(userId))
  if (!reader || dbKey !== 'xinghe') throw new Refused('链接已失效，请重新打开')
  return reader.userId
}

export default [
  reply(daily.findReport, ({ school, fields }) => {
    const reader = readerOf(school, fields)
    const day = fields.date || date()
    const today = dayOf(day)
    const yesterday = dayOf(dayAfter(day, -1))
    const month = { from: `${day.slice(0, 7)}-01`, to: today.to }
    const ids = campusIds(school, fields.orgIds)
    const totals = (span: Span) =>
      ids.map((id) =>
        JSON.stringify({
          ...renamed(school, id, span, dayNames),
          ...renamed(school, id, { ...month, to: span.to }, monthNames),
        }),
      )
    const [beginDateStr, endDateStr] = spanOfMonth(day.slice(0, 7))
    const all = school.campuses.map(({ orgId }) => orgId).join(',')
    const sight = sightOf(school, all, month)
    return {
      dateStr: day,
      totals: totals(today),
      yesterdayTotals: totals(yesterday),
      boards: school.dailyBoards.get(reader) ?? usual,
      chat: ids.map((id) => {
        const own = sightOf(school, String(id), month)
        const [chart0, chart1] = [own.payers('新签收入').map(dayRow), own.payers('续费收入').map(dayRow)]
        return JSON.stringify({ chart: [...chart0, ...chart1], chart0, chart1 })
      }),
      beginDateStr,
      endDateStr,
      ...(fields.first === '1' && {
        orgs: school.campuses,
        rankOfOrg: JSON.stringify(rankSellingCampuses(school, all, sight)),
        rankOfSale: JSON.stringify(rankSellers(sight)),
        rankOfTeacher: JSON.stringify(rankTeachers(sight)),
      }),
    }
  }),
  reply(daily.saveKeyFigures, ({ school, fields }) => {
    school.dailyBoards.set(readerOf(school, fields), read(fields.options))
    return {}
  }),
]
