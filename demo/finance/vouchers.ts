/**
 * The school's ledger. It keeps no records of its own: a voucher is a view of money that has moved, or is owed, as it
 * stands on the order or the application that it belongs to.
 */
import type { FinanceItem } from '../../src/finance/ledger/operations'
import { orderTypes, type PayRecord } from '../../src/orders/data'
import { $parseNumber } from '../../src/shell/numbers'
import { approvalOf } from '../approvals/flow'
import { customerOf } from '../customers/record'
import { describeOrder, hasCome, orderNumber, ways } from '../orders/orders'
import type { Order } from '../orders/records'
import { accountName } from '../payments/accounts'
import { spread, type School } from '../school'
import { staffName } from '../shell/people'
import { approveNumber, type Application } from './records'

export interface Voucher extends Partial<FinanceItem> {
  orgId: number
  creatorId: number
  tel: string
  /** 2: entered by hand. */
  sourceid?: number
  paymoney: number
  chargetime: string
  /** No new money: it was paid in advance, or for a course that was given up. */
  offset?: '预存款' | '转课'
  /** The order was reversed. */
  reverses?: boolean
  /** Where the money is kept. */
  account?: string
  /** When it was written, where that is not when the money moved. */
  createtime?: string
  /** Who has agreed to it, and when. */
  reviewer?: string
  review_time?: string
}

/** What each payment back was for, in the places of the order's lines. One that no refund tells of concerns them all. */
function linesPaidBack(school: School, { id, content, payRecords }: Order) {
  const refunds = school.refunds
    .filter(({ orderId, status, money }) => orderId === id && status === 1 && money)
    .sort((a, b) => a.decidedAt.localeCompare(b.decidedAt))
  const places = refunds.map(({ kind, rowId }) => {
    const bought = kind === 'course' && school.packages.find((one) => one.id === rowId)
    const goods = kind === 'goods' && school.goodsLines.find((one) => one.id === rowId)
    return content.orderDetails.findIndex(
      (line) =>
        (bought && line.type === 0 && line.id === bought.courseId) ||
        (goods && line.type > 0 && line.name === goods.goodname),
    )
  })
  const paidBack = payRecords.filter(({ type }) => type === 2)
  return new Map(paidBack.map((record, nth) => [record, places[nth] ?? -1]))
}

function vouchersOfOrder(school: School, order: Order): Voucher[] {
  const { content, payRecords, shares, verifyState, financeState, createtime, courseFreeprice, transfer } =
    order
  const isPrepayment = content.orderType === orderTypes.prepayment
  const isVoid = verifyState === -2
  const { id: student_id, name: student_name, tel } = customerOf(school, content.studentid)
  const common = {
    student_id,
    student_name,
    tel,
    order_num: orderNumber(order),
    orgId: content.orderOrgId,
    creatorId: order.creatorId,
    createtime,
    reviewer: content.reviewer,
    review_time: order.verifyTime,
    review_status: isVoid ? -1 : financeState,
  }
  const lines = content.orderDetails
  const weights = lines.map(
    ({ uid, totalprice }) => shares?.find((share) => String(share.uid) === uid)?.orderPayMoney ?? totalprice,
  )
  const split = (
    amount: number,
    voucher: Partial<Voucher> & { chargetime: string },
    over = weights,
  ): Voucher[] =>
    spread(amount, over).flatMap((paymoney, place) => {
      const { name: item_name, item_type, settlement_type } = lines[place]!
      return paymoney ? [{ ...common, item_name, item_type, settlement_type, paymoney, ...voucher }] : []
    })
  /** What is no tuition stands among the other items, once it is paid back or owed. */
  const asItem = (vouchers: Voucher[]) =>
    vouchers.map((one) => ({ ...one, item_type: one.item_type! < 3 ? one.item_type : 4 }))

  const paidBack = linesPaidBack(school, order)
  function paid(record: PayRecord): Voucher[] {
    const { type, record_type, paymoney, chargetime: at, finance_name: account } = record
    const isChecked = !isVoid && order.checkedPayments?.includes(record.id)
    const booked = { chargetime: at, account, ...(isChecked && { review_status: 1 }) }
    if (type === 2) {
      const place = paidBack.get(record)!
      const over = place < 0 ? weights : lines.map((_, at) => Number(at === place))
      const reverses = school.manualEntries.some(({ paymentId }) => paymentId === record.id)
      return asItem(split(paymoney, { type, ...booked, settlement_type: 9, reverses }, over))
    }
    if (isPrepayment) return split(paymoney, { type, ...booked, item_type: 3, settlement_type: undefined })
    return split(paymoney, { type, ...booked, offset: record_type === 1 ? '预存款' : undefined })
  }
  const moved = payRecords.filter(
    (record) => record.order_pay_type !== ways.transfer && (hasCome(record) || (isVoid && record.chargetime)),
  )
  // A transfer that the store refuses is made anew: this one moves nothing.
  const credit = verifyState === -1 ? 0 : courseFreeprice
  // One campus pays another for the student who moves there. At the same campus the money came in before.
  const credited =
    transfer?.kind === 4
      ? [
          ...split(credit, { type: 1, chargetime: createtime }),
          ...asItem(
            split(credit, {
              type: 2,
              settlement_type: 11,
              chargetime: createtime,
              orgId: transfer.orgId,
            }),
          ),
        ]
      : split(credit, { type: 1, chargetime: createtime, offset: '转课' })
  const { arrearsMoney } = describeOrder(school, order)
  const since = moved.at(-1)?.chargetime ?? createtime
  return [
    ...moved.flatMap(paid),
    ...credited,
    ...asItem(split(arrearsMoney, { type: 5, settlement_type: 7, review_status: 1, chargetime: since })),
  ]
}

/** An application is money to be spent, or a voucher as it stands, once those who decide have agreed. */
function vouchersOfApplication(school: School, one: Application): Voucher[] {
  const { id, creatorId, content, applyStatus } = one
  if (content.formType === 3) return []
  const approval = one.approvalId ? approvalOf(school, one.approvalId) : undefined
  const status = approval?.status ?? 2
  const agreed = approval?.status === 2 && approval.messages.filter((said) => said.type === 2).at(-1)
  const review_status = applyStatus === 2 || status === 3 ? -1 : status === 2 ? 1 : 0
  const isExpense = content.formType === 1
  const type = isExpense ? 2 : content.subjectType
  // What is owed counts from the day on which it is certain.
  if (type === 5 && review_status !== 1) return []
  return [
    {
      type,
      review_status,
      creatorId,
      orgId: content.orgId,
      tel: '',
      sourceid: 2,
      student_id: 0,
      order_id: id,
      spFlow: 2,
      order_num: approveNumber(one),
      settlement_type: isExpense ? { 1: 6, 2: 5, 3: 13 }[content.applyType] : content.settlementType,
      item_type: isExpense ? 5 : content.itemType,
      item_name: isExpense ? content.costTypeName : content.projectDetail,
      customerName: staffName(school, creatorId),
      student_name: content.studentName || staffName(school, creatorId),
      applyContent: content.applyContent,
      paymoney: $parseNumber(content.applyMoney),
      chargetime: content.joinTime,
      createtime: one.createTime,
      ...(agreed && { reviewer: staffName(school, agreed.userId), review_time: agreed.time }),
    },
  ]
}

/** The money of a reversed order stands on the order. */
const vouchersByHand = (school: School): Voucher[] =>
  school.manualEntries
    .filter(({ kind }) => kind !== 7)
    .map(({ kind, status, amount, day, projectName, customerName, remark, accountId, ...one }) => ({
      type: kind,
      review_status: status,
      orgId: one.orgId,
      creatorId: one.creatorId,
      tel: '',
      sourceid: 2,
      createtime: one.createtime,
      review_time: one.reviewTime,
      reviewer: one.reviewerId ? staffName(school, one.reviewerId) : '',
      settlement_type: 12,
      item_type: 4,
      item_name: projectName,
      student_name: customerName,
      paymoney: amount,
      chargetime: `${day} 12:00:00`,
      applyContent: remark,
      account: accountName(accountId),
    }))

export const vouchersOf = (school: School): Voucher[] =>
  [
    ...school.orders.flatMap((order) => vouchersOfOrder(school, order)),
    ...school.applications.flatMap((one) => vouchersOfApplication(school, one)),
    ...vouchersByHand(school),
  ].sort((a, b) => b.chargetime.localeCompare(a.chargetime))
