import { findOwedOrders } from '../../src/orders/building/operations'
import { findEduOrder } from '../../src/orders/data'
import { $parseNumber } from '../../src/shell/numbers'
import { decidesRefund, describeRefunds } from '../aftersale/refunds'
import { customerOf } from '../customers/record'
import { pageOf, reply, type Area, type School } from '../school'
import classic from './classic'
import enrolment from './enrolment'
import { describeOrder, orderNumber, orderOf, toldPayments } from './orders'
import { packageOf } from './packages'
import type { Order } from './records'
import seeds from './seed'
import transfers from './transfers'

/** What a transfer brought into an order. */
function settlementOf(school: School, { transfer }: Order) {
  if (!transfer) return {}
  const student = {
    student_id: transfer.studentId,
    student_name: customerOf(school, transfer.studentId).name,
  }
  const rows = transfer.rows.map(({ packageId, ...row }) => {
    const { courseId, orderId } = packageOf(school, packageId)
    const order = school.orders.find(({ id }) => id === orderId)
    return {
      ...student,
      ...row,
      detail_order_id: orderId,
      detail_order_num: order && orderNumber(order),
      course_name: school.courses.find(({ id }) => id === courseId)?.name,
    }
  })
  const sum = (name: 'left_value' | 'target_value' | 'service_charge') =>
    $parseNumber(rows.reduce((all, row) => all + row[name], 0))
  return {
    studentCourseSettlement: {
      ...rows[0],
      settle_type: transfer.kind,
      orgName: transfer.orgName,
      left_value: sum('left_value'),
      target_value: sum('target_value'),
      service_charge: sum('service_charge'),
    },
    studentCourseSettlementDetails: rows,
  }
}

export default {
  seeds,
  queries: {
    '/pages/registrationFree/registrationFree': 'studentId=1001',
    '/pages/transferCourses/transferCourses': 'student_id=1011&course_id=52',
    '/pages/transferCourse/transferCourse': 'detail_id=3001',
    '/pages/trCoursesEdit/trCoursesEdit': `Lindex=0&course_name=少儿篮球&item=${encodeURIComponent(
      JSON.stringify({
        packageName: '学期课包24课时',
        createtime: '2024-03-05',
        package_type: 0,
        left_count: 20,
        left_value: 3400,
        target_count: 20,
        target_value: 3400,
      }),
    )}`,
    '/pages/transferOrg/transferOrg': 'student_id=1001',
  },
  replies: [
    ...enrolment,
    ...classic,
    ...transfers,
    reply(findOwedOrders, ({ school, fields }) => ({
      page: pageOf(
        school.orders
          .filter(
            ({ content, verifyState }) => content.studentid === Number(fields.studentId) && verifyState >= 0,
          )
          .map((order) => describeOrder(school, order))
          .filter(({ arrearsMoney, order_num }) => arrearsMoney > 0 && order_num.includes(fields.searchData)),
        fields.pageNo,
        fields.pageSize,
      ),
    })),
    reply(findEduOrder, ({ school, fields, user }) => {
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
        payRecords: toldPayments(order),
        ...settlementOf(school, order),
        isRefundVerify: decidesRefund(school, order.id, user.userId) ? 1 : 0,
        outSettlements: describeRefunds(school, order),
        eduOrderContract: { contract_state: 0, contract_path: '' },
      }
    }),
  ],
} satisfies Area
