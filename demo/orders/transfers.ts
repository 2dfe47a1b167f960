/** Transfers: what can go out, the orders that this pays for, and what the store's review then moves. */
import type { OrderContent } from '../../src/orders/data'
import * as transfers from '../../src/orders/transfers/operations'
import { $parseNumber } from '../../src/shell/numbers'
import { customerOf, newCustomer } from '../customers/record'
import type { Customer } from '../customers/records'
import { read, Refused, reply, sumOf, type School } from '../school'
import type { Staff } from '../shell/records'
import { addOrder, addPayment, checkValidity, isPaid, orderNumber, ways } from './orders'
import { isLeft, isPledged, leftValue, lessonPrice, packageOf, stateOf } from './packages'
import type { CoursePackage, Order, Transfer } from './records'

/** Whether a package can go out: not while it is owed for, nor while another transfer or a refund of it waits. */
const isFree = (school: School, bought: CoursePackage) =>
  stateOf(bought) >= 0 && isLeft(bought) && isPaid(school, bought) && !isPledged(school, bought)

function describe(school: School, bought: CoursePackage) {
  const order = school.orders.find(({ id }) => id === bought.orderId)
  return {
    detail_id: bought.id,
    packageName: bought.packageName,
    course_id: bought.courseId,
    course_name: school.courses.find(({ id }) => id === bought.courseId)?.name,
    order_id: bought.orderId,
    order_num: order && orderNumber(order),
    package_type: bought.unlimited ? 1 : 0,
    left_count: bought.left,
    actual_price: lessonPrice(school, bought),
    theory_left_value: leftValue(school, bought),
    left_value: leftValue(school, bought),
  }
}

const personOf = ({ id, name, sex, tel, org_id, orgName }: Customer) => ({
  id,
  name,
  tel,
  org_id,
  orgName,
  sex: Number(sex),
})

function freePackages(school: School, studentId: string | number, courseId = 0) {
  const held = school.packages.filter(
    (one) => one.studentId === Number(studentId) && (!courseId || one.courseId === courseId),
  )
  const rows = held.filter((one) => isFree(school, one))
  if (!rows.length) {
    const isOwed = held.some((one) => isLeft(one) && !isPaid(school, one))
    throw new Refused(isOwed ? '课包尚有欠费，补缴后才能转课' : '没有可转的课包')
  }
  return rows
}

type Given = Pick<
  OrderContent,
  'orderDetails' | 'studentCourses' | 'stockPackages' | 'studentGoods' | 'truetotalprice'
> & { courseFreeprice: number }

/** Makes the order of a transfer, if everything is still there that it counts on. Only then a new student is entered. */
function addTransfer<C extends Given>(
  school: School,
  content: C,
  receive: () => Customer,
  campus: { orgId: number; orgName: string },
  transfer: Transfer,
  user: Staff,
): Order {
  for (const { packageId, target_count, left_value, target_value, service_charge } of transfer.rows) {
    const bought = packageOf(school, packageId)
    const isSound =
      target_count <= bought.left &&
      left_value <= leftValue(school, bought) &&
      $parseNumber(target_value + service_charge) === left_value
    if (!isFree(school, bought) || !isSound) throw new Refused('课包已变化，请返回后重新下单')
  }
  const credit = sumOf(transfer.rows.map(({ target_value }) => target_value))
  if (credit !== content.courseFreeprice || credit > content.truetotalprice)
    throw new Refused('转出金额与订单不符')
  if (!campus.orgId) throw new Refused('请选择校区')
  checkValidity(content.studentCourses)
  const known = new Set(school.customers)
  const receiver = receive()
  const { id: studentid, name, tel, sex, org_id, orgName } = receiver
  const kept = {
    ...content,
    id: '',
    studentid,
    name,
    tel,
    sex: Number(sex),
    org_id,
    orgName,
    orderOrgId: campus.orgId,
    orderOrgName: campus.orgName,
  } as unknown as OrderContent
  const order = addOrder(school, kept, user)
  Object.assign(order, {
    transfer: { ...transfer, isNewcomer: !known.has(receiver) },
    courseFreeprice: credit,
  })
  const paid = { record_type: 2, order_pay_type: ways.transfer, paymoney: credit }
  if (credit) addPayment(school, order, { ...paid, financeid: 0, finance_name: '' })
  return order
}

const created = (order: Order) => ({ orderId: order.id, orderNum: orderNumber(order) })

interface Settled extends Omit<Transfer['rows'][number], 'packageId'> {
  detail_id: number
}
const rowsOf = (settled: Settled[]) =>
  settled.map(({ detail_id: packageId, target_count, left_value, target_value, service_charge }) => ({
    packageId,
    target_count,
    left_value,
    target_value,
    service_charge,
  }))

/** Whoever is known already is entered no second time. */
const enter = (school: School, name: string, tel: string, org_id: number, orgName: string): Customer =>
  school.customers.find((one) => one.name === name && one.tel === tel) ??
  Object.assign(newCustomer(school), { name, tel, org_id, orgName })

export default [
  reply(transfers.findStudentCourses, ({ school, fields }) => {
    const student = customerOf(school, fields.student_id)
    const ids = new Set(
      school.packages.filter(({ studentId }) => studentId === student.id).map((one) => one.courseId),
    )
    return {
      student: personOf(student),
      data: school.courses
        .filter(({ id }) => ids.has(id))
        .map(({ id, name }) => ({ course_id: id, course_name: name })),
    }
  }),
  reply(transfers.findStudentOrderList, ({ school, fields }) => ({
    student: personOf(customerOf(school, fields.student_id)),
    data: freePackages(school, fields.student_id, Number(fields.course_id)).map((one) =>
      describe(school, one),
    ),
  })),
  reply(transfers.findStudentOrderListPage, ({ school, fields }) => ({
    data: freePackages(school, fields.student_id).map((one) => describe(school, one)),
  })),
  reply(transfers.findStudentOrder, ({ school, fields }) => {
    const bought = packageOf(school, fields.detail_id)
    if (!isFree(school, bought)) throw new Refused('该课包不能转课')
    const { id, name, tel, org_id, orgName } = customerOf(school, bought.studentId)
    return {
      data: {
        ...describe(school, bought),
        student_id: id,
        student_name: name,
        student_tel: tel,
        org_id,
        orgName,
      },
    }
  }),
  reply(transfers.findStudentInfo, ({ school, fields }) => ({
    data: personOf(customerOf(school, fields.student_id)),
  })),

  reply(transfers.createEduOrder, ({ school, fields, user }) => {
    const content = read(fields.data)
    const { detail_id: packageId, target_count, target_value, left_value } = content
    const service_charge = $parseNumber(left_value - target_value)
    const student = customerOf(school, content.studentid!)
    const { org_id: orgId, orgName } = content
    const rows = [{ packageId, target_count, left_value, target_value, service_charge }]
    const transfer = { kind: 0, studentId: student.id, orgId, orgName, rows } as const
    return created(addTransfer(school, content, () => student, { orgId, orgName }, transfer, user))
  }),
  reply(transfers.createCourseConversion, ({ school, fields, user }) => {
    const content = read(fields.data)
    const { org_id: orgId, orgName, target_student_name: name, target_student_tel: tel } = content
    const student = customerOf(school, content.studentid!)
    const receive = () =>
      content.target_student_id
        ? customerOf(school, content.target_student_id)
        : enter(school, name, tel, orgId, orgName)
    const rows = rowsOf(content.settlementDetails)
    const from = { orgId: student.org_id, orgName: student.orgName }
    const transfer = { kind: 3, studentId: student.id, ...from, rows } as const
    return created(addTransfer(school, content, receive, { orgId, orgName }, transfer, user))
  }),
  reply(transfers.createSysOrgConversion, ({ school, fields, user }) => {
    const content = read(fields.data)
    const student = customerOf(school, content.studentid!)
    const to = { orgId: content.new_org_id, orgName: content.new_orgName }
    const from = { orgId: content.old_org_id, orgName: content.old_orgName }
    if (to.orgId === student.org_id) throw new Refused('学员已在该校区')
    const rows = rowsOf(content.settlementDetails)
    const transfer = { kind: 4, studentId: student.id, ...from, rows } as const
    return created(addTransfer(school, content, () => student, to, transfer, user))
  }),
]
