/** The invented customers of the sample menu, and what each kind of list tells of them. */
import { levels } from '@/customers/data'

const names =
  '安小米 白一帆 程果果 丁乐乐 方圆 顾星辰 何苗苗 江小鱼 康康 林朵朵 莫小北 宁宁 彭彭 齐悦 阮糖糖'.split(' ')

export interface SampleCustomer {
  name: string
  /** Days since the last follow-up. */
  cql: number
  /** Intention from 0 (high) to 4 (refused); 5: dealt. */
  yxd: number
  /** 1: followed by the user. */
  gz: 0 | 1
}

const list = (size: number, shift: number, intention?: number) =>
  Array.from({ length: size }, (_, place): SampleCustomer => ({
    name: names[(place + shift) % names.length]!,
    cql: (place * 4 + shift) % 15,
    yxd: intention ?? (place + shift) % 5,
    gz: place % 2 ? 1 : 0,
  }))

/** By period. */
const sizes = [5, 10, 10, 10, 5]
export const prospects = sizes.map((size, place) => list(size, place))
const signed = sizes.map((size, place) => list(size, place + 3, 5))
const nearDeals = list(15, 0, 0)

const among = (kind: number, ...kinds: number[]) => kinds.includes(kind)

/** What a kind of list is like. */
export function kindOf(kind: number) {
  const isShort = kind >= 36 && kind <= 40
  return {
    ofProspects: among(kind, 0, 1, 2, 15, 16, 17, 18),
    hasPeriod: !isShort && kind !== 35,
    namesPeriod: !isShort && kind !== 34,
    canAssign: !among(kind, 36, 37),
    /** Stands above the list of the period. */
    first: isShort ? signed[0]! : kind === 35 ? nearDeals : [],
  }
}

/** The customers of a period; none where no period is chosen. */
export const customersOf = (kind: number, period: number) =>
  (kindOf(kind).ofProspects ? prospects : signed)[period] ?? []

const details: [kinds: number[], text: string][] = [
  [[0, 15], '来源：名片分享'],
  [[1, 17], '预约：星期二 09:00-10:00'],
  [[2, 18], '体验老师：周老师'],
  [[3, 19], '成交金额：¥1836.00'],
  [[4], '续费金额：¥1236.00'],
  [[5, 14, 30], '出生日期：1996/03/23'],
  [[6, 23], '到期时间：2020/03/23'],
  [[7, 24, 25], '欠费金额：¥1236.00'],
  [[8, 11, 26], '到期时间：2020/04/23'],
  [[12, 27], '30天未出勤'],
  [[16, 29], '04-21 09:25 微信'],
  [[21, 22], '退费金额：¥2012'],
  [[28], '正常出勤'],
  [[34], '剩余课时：51'],
  [[35], '意向金额：¥2000'],
]
const firstDetails: [kinds: number[], text: string][] = [
  [[38], '已转介绍数量：10'],
  [[39], '转介绍客户'],
  [[40], '未排课'],
]

/** What stands at the right of a row; the customers above those of the period may tell more. */
export function detailOf(kind: number, caption: string, isFirst: boolean): string {
  if (among(kind, 31, 32, 33)) return caption
  const known = isFirst ? [...details, ...firstDetails] : details
  return known.find(([kinds]) => kinds.includes(kind))?.[1] ?? ''
}

export const intentions = [...levels.slice(1), { text: '已成交', color: '#2f7d4f' }]
export const labels = '线下活动 近期要考试 意向课包 价格异议 兴趣班太多 妈妈 棋艺 绘画 聪明'.split(' ')
export const assignees = names.slice(0, 7).map((name) => ({ name: `${name}老师`, campus: '第一校区' }))
