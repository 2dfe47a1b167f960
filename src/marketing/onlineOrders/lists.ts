/** The lists of online orders: what each asks for, counts, can be narrowed by, and shows of a row. */
import type { Section } from '@/controls/lists/filterSections'
import type { Params } from '@/platform/pageStack'
import { yuan } from '@/shell/numbers'
import { shortNickname } from '../record/names'
import {
  findOrders,
  findTeams,
  type Order,
  type OrdersAsked,
  type OrdersFilter,
  type orderTotals,
  type Team,
} from './operations'
import { orderState, teamState, withoutLeader, type State } from './states'

export interface Shown {
  id: number
  who: string
  state: State
  facts: [string, string | number][]
  amount: string
  refunded: number
  when: string
  opens: [path: string, query: Params]
}

interface Answer {
  Rows: Shown[]
  Total: number
  datas: string
  startTm: string
  endTm: string
}

export interface List {
  find: (asked: OrdersAsked) => Promise<Answer>
  totals: (totals: typeof orderTotals) => [text: string, value: string][]
  /** `seesAll`: the user may look for the sales of one salesman. */
  sections: (seesAll: boolean) => Section<OrdersFilter>[]
}

const field = (
  title: string,
  text: keyof OrdersFilter,
  placeholder = `请输入${title}`,
): Section<OrdersFilter> => ({
  title,
  text,
  placeholder,
  inputmode: text === 'phone' ? 'tel' : undefined,
})
const chips = (
  title: string,
  one: keyof OrdersFilter,
  options: [text: string, code: string][],
): Section<OrdersFilter> => ({ title, choices: [{ one, options }] })

const product = field('活动名称', 'giftBagName')
const leader = field('团长名称', 'headname', '团长名称')
const buyer = [field('购买人', 'name', '购买人姓名/昵称'), field('购买人手机', 'phone')]
const salesman = (seesAll: boolean) => (seesAll ? [field('业务员', 'salesName')] : [])

const count = (number: number) => `${number}个`
const turnover = (money: number) => yuan(money.toFixed(1))

const orderRow =
  (inTeam: boolean) =>
  (row: Order): Shown => ({
    id: row.id,
    who: `${shortNickname(inTeam ? row.name : row.buyNickName)} ${row.phone}`,
    state: orderState(row, inTeam ? {} : withoutLeader),
    facts: [
      ['活动名称', row.giftBagName],
      ['团长', inTeam ? `${shortNickname(row.headName)} ${row.headPhone}` : ''],
      ['业务员', row.trueName || '无'],
    ],
    amount: `金额 ${yuan(row.wxPayMoney)}`,
    refunded: row.refundMoney,
    when: `成交时间：${row.payTime}`,
    opens: [
      '/pages/onlineOrder/detail',
      {
        state: row.checkStatus,
        id: row.id,
        isArtificial: row.isArtificial,
        noGroup: inTeam ? undefined : 1,
      },
    ],
  })

const teamRow = (row: Team): Shown => ({
  id: row.id,
  who: `团长:${shortNickname(row.initiatorName)} ${row.tel}`,
  state: teamState(row),
  facts: [
    ['活动名称', row.giftBagName],
    ['业务员', row.trueName || '无'],
    ['团人数', row.people],
  ],
  amount: `团总金额 ${yuan(row.wxPayMoney)}`,
  refunded: row.refundMoney,
  when: `开团时间：${row.createTime}`,
  opens: [
    '/pages/onlineOrder/detail2',
    {
      state: row.status,
      ids: row.ids,
      into: row.intoGroups,
      headid: row.id,
      shopid: row.shopid,
    },
  ],
})

async function findIn(buySourceType: number, asked: OrdersAsked): Promise<Answer> {
  const answer = await findOrders({ ...asked, buySourceType })
  return { ...answer, Rows: answer.Rows.map(orderRow(buySourceType === 0)) }
}

const withoutTeams = (buySourceType: number): List => ({
  find: (asked) => findIn(buySourceType, asked),
  totals: ({ pay, payMoney, refund }) => [
    ['已支付', count(pay)],
    ['成交金额', turnover(payMoney)],
    ['手动退款', count(refund)],
  ],
  sections: (seesAll) => [product, ...buyer, ...salesman(seesAll)],
})

export const byOrder: List = {
  find: (asked) => findIn(0, asked),
  totals: ({ pay, success, free, artificialRefund }) => [
    ['已支付', count(pay)],
    ['已成团', count(success)],
    ['团长免单', count(free)],
    ['手动退款', count(artificialRefund)],
  ],
  sections: (seesAll) => [
    product,
    ...buyer,
    leader,
    ...salesman(seesAll),
    chips('订单状态', 'status', [
      ['已支付', '1'],
      ['团长免单', '2'],
      ['未支付', '3'],
      ['不成团退款', '4'],
    ]),
    chips('退款状态', 'refundStatus', [
      ['全部退款', '2'],
      ['部分退款', '1'],
      ['退款失败', '-1'],
    ]),
    chips('退款方式', 'isArtificial', [
      ['手动退款', '1'],
      ['系统退款', '0'],
    ]),
  ],
}

export const byTeam: List = {
  async find(asked) {
    const answer = await findTeams(asked)
    return { ...answer, Rows: answer.Rows.map(teamRow) }
  },
  totals: ({ isteam, payMoney }) => [
    ['成团数', count(isteam)],
    ['成交金额', turnover(payMoney)],
  ],
  sections: (seesAll) => [
    product,
    leader,
    field('团长手机', 'phone'),
    ...salesman(seesAll),
    chips('团状态', 'status', [
      ['已成团(不含免单)', '1'],
      ['待成团', '2'],
      ['成团失败', '3'],
      ['已成团免单', '4'],
    ]),
  ],
}

export const flashSales = withoutTeams(1)
export const courses = withoutTeams(2)
