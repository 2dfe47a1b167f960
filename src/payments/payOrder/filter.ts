/** What the list of orders can be narrowed by. The codes are the server's. */

/** In the review and finance filters: any state. */
const anyState = 114

const sources = [
  { value: -1, text: '全部' },
  { value: 0, text: '报名缴费' },
  { value: 9, text: '预存款' },
]

const payStates = [
  { value: -1, text: '全部' },
  { value: 0, text: '待付款' },
  { value: 1, text: '已付款' },
]

const reviewStates = [
  { value: anyState, text: '全部' },
  { value: 0, text: '待审核' },
  { value: 1, text: '已审核' },
  { value: -1, text: '拒绝审核' },
  { value: -2, text: '已作废' },
]

const checkStates = [
  { value: anyState, text: '全部' },
  { value: 0, text: '待复核' },
  { value: 1, text: '已复核' },
]

export interface OrderFilter {
  orderType: number
  payState: number
  verifyState: number
  financeState: number
  /** The store reviewer's name. */
  reviewer: string
}

export const filterFrom = ({ verifyState = anyState, financeState = anyState }): OrderFilter => ({
  orderType: -1,
  payState: -1,
  verifyState: Number(verifyState),
  financeState: Number(financeState),
  reviewer: '',
})

/** The kinds of business. */
export const businesses = [
  { code: 0, text: '全部', fields: { settle_type: -1, isArrears: -1, isRefunded: -1 } },
  { code: 1, text: '缴费', fields: { settle_type: 0, isArrears: -1, isRefunded: -1 } },
  { code: 2, text: '转课', fields: { settle_type: 1, isArrears: -1, isRefunded: -1 } },
  { code: 3, text: '欠费', fields: { settle_type: -1, isArrears: 1, isRefunded: -1 } },
  { code: 4, text: '退费', fields: { settle_type: -1, isArrears: -1, isRefunded: 1 } },
]

const rows = [
  { name: 'orderType', title: '订单来源', choices: sources },
  { name: 'payState', title: '付款状态', choices: payStates },
  { name: 'verifyState', title: '店长审核状态', choices: reviewStates },
  { name: 'financeState', title: '财务复核状态', choices: checkStates },
] as const

/** Where an order came from is asked of payments only. */
export const filterRows = (settle_type: number) =>
  rows.filter(({ name }) => name !== 'orderType' || settle_type === 0)

/** What is filtered by, as the user reads it. */
export const wordsOf = (filter: OrderFilter): string[] => [
  ...rows.flatMap(({ name, choices }) => {
    const place = choices.findIndex(({ value }) => value === filter[name])
    return place > 0 ? choices[place]!.text : []
  }),
  ...(filter.reviewer ? [filter.reviewer] : []),
]
