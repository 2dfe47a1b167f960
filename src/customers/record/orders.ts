/** The orders of a customer, as far as his own pages ask about them. The orders' area reads more of the same answers. */
import { maybe, operation } from '@/shell/operation'

/** Refuses when the student has nothing of the course to transfer. */
export const checkTransfer = operation<{
  student_id: string | number | undefined
  course_id: number
  orderType: 3
}>()({
  path: 'uniapp/courseSettle/findStudentOrderList',
  flag: 'errcode',
  answer: {},
})

/** How an order stands. */
export const findOrderState = operation<{ orderid: number }>()({
  path: 'uniapp/orderManage/findEduOrder',
  flag: 'errcode',
  needs: 'eduOrder',
  answer: {
    eduOrder: {
      /** 1: the finance department has checked it. */
      financeState: 0,
      /** 1: paid in full. */
      orderState: 0,
      /** 1: reviewed. */
      verifyState: maybe(0),
    },
  },
})
