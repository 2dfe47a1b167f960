import { findFormalOrder } from '@/orders/data'
import { maybe, operation, variant } from '@/shell/operation'
import { reviewedOrder } from '../record/operations'

const order = {
  ...reviewedOrder,
  /** The voucher of its payment. */
  uploadVoucher: '',
  receiptNumber: '',
  /** The member card that was used, 0 for none. */
  vip_member_id: 0,
  vipLevelName: '',
  /** Of a deposit: 1 is still to be offset, 2 was offset against an order. */
  dgStatus: 0,
}
export type OrderInReview = typeof order

const whole = { session: 'whole' } as const

export const findOrder = variant<{ orderId: string }>()(findFormalOrder, { answer: { eduOrder: order } })
export const findDepositOrder = variant<{ orderId: string }>()(findOrder, {
  path: 'uniapp/formalStudent/findEduOrderDj',
})

/** An order by which a student gave up a course, with what was paid back. */
export const findDropOrder = operation<{ orderId: string; courseSettlement: 1 }>()({
  path: 'uniapp/formalStudent/findEduRefundOrder',
  needs: 'eduOrder',
  ...whole,
  answer: {
    eduOrder: order,
    eduRefundOrder: {
      /** 0: in cash; otherwise as points of a member card. */
      refundType: 0,
      paymoney: maybe(0),
      vip_member: '',
      integral: 0,
      giftIntegral: 0,
      financeRemark: '',
    },
    studentCourseSettlement: { course_name: '', settlement_remark: '' },
  },
})

export const passOrder = operation<{ id: number; verifyText: string; chargeTime?: string }>()({
  path: 'uniapp/formalStudent/verifyEduOrder',
  ...whole,
  answer: {},
})

/** `id` may name several orders, joined by ",". */
export const refuseOrders = operation<{ id: string; refuseText: string }>()({
  path: 'uniapp/formalStudent/refuseEduOrder',
  ...whole,
  answer: {},
})

export interface OrderPapers {
  uploadContract: string
  uploadVoucher: string
  salesReceipt: string
}

export const savePapers = operation<
  OrderPapers & { id: number; chargeTime: string; receiptNumber?: string }
>()({ path: 'uniapp/formalStudent/saveEduOrderImages', ...whole, answer: {} })
