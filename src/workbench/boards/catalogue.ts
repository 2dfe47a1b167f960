/** The figures of the boards, by the names under which the server knows them. */
import type { StudentListName } from '@/customers/data'
import type { OtherOwnList, OtherSchoolList } from './drillDown'

type OwnFigure = StudentListName | OtherOwnList

export const salesFigures: OwnFigure[] = [
  '个人销售业绩',
  '新增毛名单',
  '活动毛名单',
  '出勤学员',
  '实际出勤人次',
  '未出勤学员',
  '新增体验学员',
  '超7天未出勤',
  '超14天未出勤',
  '超30天未出勤',
  '新签学员',
  '续费学员',
  '扩科学员',
  '我的订单汇总',
  '退费学员',
  '欠费学员',
  '15天未跟进',
  '30天到期学员',
  '累计过期学员',
  '生日学员',
  '约课学员',
]

export const teachingFigures: OwnFigure[] = [
  '本月课酬',
  '本月上课数',
  '应出勤人次',
  '实际出勤人次',
  '出勤率',
  '超7天未出勤',
  '超14天未出勤',
  '超30天未出勤',
  '出勤学员',
  '未出勤学员',
  '未排课学员',
  '续费预警',
  '未跟进预警',
  '待点评学员',
  '退费学员',
  '生日学员',
  '约课学员',
  '欠课时学员',
  '回评率',
  '学员绑定率',
]

export type GroupTitle = '销售' | '教务' | '线上' | '财务'

export interface FigureGroup {
  title: GroupTitle
  /** The authority name that opens the group; a role that holds none of the four sees all. */
  author: string
  figures: string[]
}

type SchoolFigure = StudentListName | OtherSchoolList | (typeof withoutList)[number]

export const managementGroups: (FigureGroup & { figures: SchoolFigure[] })[] = [
  {
    title: '销售',
    author: '校长看板-销售',
    figures: [
      '销售业绩',
      '新增毛名单',
      '活动毛名单',
      '新增体验学员',
      '邀约人数',
      '沟通人数',
      '回访记录',
      '欠费学员',
      '30天到期学员',
      '累计过期学员',
      '新签学员',
      '续费学员',
      '扩科学员',
      '订单汇总',
      '退费学员',
      '退费金额',
      '累计欠费金额',
      '喇叭客户',
    ],
  },
  {
    title: '教务',
    author: '校长看板-教务',
    figures: [
      '累计学员',
      '在读学员',
      '出勤学员',
      '累计体验学员',
      '应出勤人次',
      '实际出勤人次',
      '出勤率',
      '超7天未出勤',
      '超14天未出勤',
      '超30天未出勤',
      '总核销课时',
      '消耗学费',
      '剩余课时',
      '体验课核销',
      '限课时核销',
      '不限课时核销',
      '续费预警',
      '未跟进预警',
      '待点评学员',
      '欠课时学员',
      '休学学员',
      '流失学员',
      '未排课学员',
      '约课学员',
      '生日学员',
      '平均满员率',
      '回评率',
      '本月上课数',
      '当前新增学员',
      '学员绑定率',
    ],
  },
  {
    title: '线上',
    author: '校长看板-线上',
    figures: [
      '活动总收入',
      '活动总订单',
      '商城订单',
      '商城成交额',
      '秒杀订单',
      '秒杀成交额',
      '拼团订单',
      '拼团成交额',
      '投票订单',
      '投票成交额',
      '砍价订单',
      '砍价成交额',
    ],
  },
  {
    title: '财务',
    author: '校长看板-财务',
    figures: [
      '总收入',
      '现金余额',
      '学费总收入',
      '活动总收入',
      '其他业务收入',
      '支出',
      '应收款',
      '应付款',
      '收款码收款',
    ],
  },
]

/** Turnover of the online activities: figures in money, without a list behind them. */
const turnovers = ['商城成交额', '秒杀成交额', '拼团成交额', '投票成交额', '砍价成交额'] as const
export const isTurnover = (figure: string) => (turnovers as readonly string[]).includes(figure)

const withoutList = ['退费金额', '剩余课时', '活动总订单', '总收入', ...turnovers] as const
const openNothing: readonly string[] = withoutList
export const hasList = (figure: string) => !openNothing.includes(figure)
