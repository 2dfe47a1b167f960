import { findEduOrder } from '../../src/orders/data'
import { customerOf } from '../customers/record'
import { reply, type Area } from '../school'
import { describeOrder, orderOf } from './orders'
import enrolment from './enrolment'
import seeds from './seed'

export default {
  seeds,
  replies: [
    ...enrolment,
    reply(findEduOrder, ({ school, fields }) => {
      const order = orderOf(school, fields.orderid, fields.ordernum)
      const { sex, introducerId, ...student } = customerOf(school, order.content.studentid)
      const introducer = school.customers.find(({ id }) => id === introducerId)
      return {
        eduOrder: describeOrder(school, order),
        student: {
          ...student,
          sex: Number(sex),
          introducerId: introducer?.id ?? 0,
          introducer: introducer?.name ?? '',
        },
        payRecords: order.payRecords,
        isRefundVerify: 0,
        eduOrderContract: { contract_state: 0, contract_path: '' },
      }
    }),
  ],
} satisfies Area
