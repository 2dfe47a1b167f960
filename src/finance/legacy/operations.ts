/** What the older finance pages ask for: figures, and the records behind them. */
import { maybe, operation, variant } from '@/shell/operation'
import { findFigures, type Asked, type noSearch } from '../record/operations'

const days = { beginTime: '', endTime: '' }
const whole = { session: 'whole' } as const

export const findExpenses = operation<Asked & { settlement_type?: string }>()({
  path: 'uniapp/finance/findPayData',
  ...whole,
  needs: 'bean',
  answer: {
    ...days,
    bean: {
      /** By where they come from. */
      enter: maybe(0),
      refund: maybe(0),
      red: maybe(0),
      changeCourse: maybe(0),
      refundCourse: maybe(0),
      refundCard: maybe(0),
      refundFinance: maybe(0),
      verify: maybe(0),
      /** Of one kind of business, by what they are for. */
      kecheng: maybe(0),
      wupin: maybe(0),
      wupintao: maybe(0),
      yucunkun: maybe(0),
    },
  },
})

export const findDebts = operation<Asked & { pagenum: number }>()({
  path: 'uniapp/finance/findPayDataBorrow',
  ...whole,
  needs: 'bean',
  answer: { ...days, bean: { item_momey: maybe(0) } },
})

/** One figure by kind of business and by what it is for, or with `is_item` by the items themselves. */
export const findBreakdown = variant<
  Asked & Omit<typeof noSearch, 'is_item'> & { type: number; is_item: 0 | 1; options: string[] }
>()(findFigures, {
  ...whole,
  needs: 'bean',
  answer: {
    bean: {
      新签: maybe(0),
      续费: maybe(0),
      扩科: maybe(0),
      课程: maybe(0),
      物品: maybe(0),
      物品套餐: maybe(0),
      预存款: maybe(0),
      项目明细: [{ item_name: '', hasTotalMoney: '' }],
    },
  },
})

/** The figure whose records are wanted, its campuses and days. */
export interface RecordsAsked {
  orgIds: string
  beginTime: string
  endTime: string
  pagedata: string
}

interface PageAsked extends RecordsAsked, Partial<Criteria> {
  pageNo: number
  pageSize: 10
}

/** By what the records can be searched. */
export interface Criteria {
  search_number: string
  search_item_name: string
  search_package_name: string
  search_student_name: string
  search_student_tel: string
  finance_obj__id: number | ''
}

const financeRecord = {
  order_num: '',
  type: -1,
  item_type: -1,
  item_name: '',
  finance_name: '',
  paymoney: '',
  domoneyDate: '',
  student_name: '',
  student_tel: '',
  creator: '',
  createtime: '',
  reviewer: '',
  review_time: '',
}
export type FinanceRecord = typeof financeRecord

/** Which records a figure counts. Codes that are left empty ask for nothing. */
export interface RecordFilter {
  type: string
  settlement_type: string
  item_type: string
  item_name: string
  sourceid?: string
}

export const findRecords = operation<PageAsked & RecordFilter>()({
  path: 'uniapp/analysis/payDetail',
  ...whole,
  answer: { page: { data: [financeRecord], count: 0 } },
})

const onlineRecord = {
  payDateStr: '',
  buySource: '',
  name: '',
  orderType: '',
  wxPay: 0,
  giftBagName: '',
  /** What the buyer filled in. */
  formStr: '',
}
export type OnlineRecord = typeof onlineRecord

export const findOnlineRecords = variant<PageAsked>()(findRecords, {
  answer: { page: { data: [onlineRecord], count: 0 } },
})

const expenseRecord = {
  payDateStr: '',
  /** 7: an order that was reversed. */
  type: -1,
  payMoneyMan: '',
  creator: '',
  paymoney: '',
  order_num: '',
  order_id: 0,
  remark: '',
  customerName: '',
  refundMoney: '',
  giftBagName: '',
  wxOrderId: '',
}
export type ExpenseRecord = typeof expenseRecord

export const findExpenseRecords = operation<PageAsked>()({
  path: 'uniapp/finance/payCount',
  ...whole,
  answer: { page: { data: [expenseRecord], count: 0 } },
})

export const findDebtRecords = operation<PageAsked & { pagenum: number }>()({
  path: 'uniapp/finance/borrowCount',
  ...whole,
  answer: {
    page: {
      data: [{ payDateStr: '', paymoney: '', customerName: '', finance_name: '', remark: '' }],
      count: 0,
    },
  },
})

export const findAccounts = operation<{ pageNo: 1; pageSize: 0 }>()({
  path: 'uniapp/finance/findFinanceList',
  ...whole,
  flag: 'none',
  answer: { Rows: [{ id: 0, name: '' }] },
})
