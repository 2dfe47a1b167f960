import type { ApproveStep } from '../../src/approvals/data'

declare module '../school' {
  interface School {
    refunds: Refund[]
  }
}

/** One thing that a student gives back: lessons of a package, or goods. */
export interface Refund {
  id: number
  /** The order that sold it. */
  orderId: number
  kind: 'course' | 'goods'
  /** The package, or the line of goods. */
  rowId: number
  count: number
  money: number
  /** What was given back is worth: the money, and the fee that the school keeps. */
  worth: number
  /** The goods go back to the warehouse. */
  toStock?: boolean
  remark: string
  applicantId: number
  createtime: string
  /** Who decides, one after another; without any it needs no approval. */
  steps: (Pick<ApproveStep, 'approveUserId' | 'approveUserName'> & { state: 0 | 1 | 2 | 3; remark: string })[]
  /** 0 in review, 1 paid back, -1 refused. */
  status: 0 | 1 | -1
  decidedAt: string
  /** The payment that went out for it. */
  paymentId?: number
}
