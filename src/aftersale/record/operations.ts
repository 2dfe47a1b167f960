import { eduOrder, orderTypes } from '@/orders/data'

/** An order with what its reviewer and the lists of reviewed orders need besides. */
export const reviewedOrder = {
  ...eduOrder,
  student_name: '',
  student_tel: '',
  /** Why it was refused. */
  refuseText: '',
}
export type ReviewedOrder = typeof reviewedOrder

/** A student gives up a course, and is paid back. */
export const isDrop = ({ orderType }: Pick<ReviewedOrder, 'orderType'>) => orderType === orderTypes.drop
