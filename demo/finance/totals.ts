/** Figures of the school's money, and the lists that they come from. */
import dayjs from 'dayjs'
import * as totals from '../../src/finance/record/operations'
import { describeSale, keptOf, paidSales, salesOf, type Sale } from '../marketing/sales'
import { orderNumber } from '../orders/orders'
import { pageOf, read, Refused, reply, sumOf, type School } from '../school'
import { echo, spanOf } from '../workbench/boards'
import { moneyFigures, ordersInArrears, qrPayments, rules, within, type Span } from './figures'
import { breakdown, olderFigures } from './legacy'
import { vouchersOf, type Voucher } from './vouchers'

type Period = Record<'tabnum' | 'date1' | 'date2', string>
interface Asked extends Period {
  orgIds: string
}

const idsOf = ({ orgIds }: { orgIds: string }) => orgIds.split(',').map(Number)

const echoTimes = (span: Span) => {
  const { beginDateStr, endDateStr } = echo(span)
  return { beginTime: beginDateStr, endTime: endDateStr }
}

/** Amounts by what they are for, the largest first. */
function groupSums<T>(rows: T[], keyOf: (row: T) => string, amountOf: (row: T) => number) {
  const keys = [...new Set(rows.map(keyOf))]
  return keys
    .map((key) => ({ key, amount: sumOf(rows.filter((row) => keyOf(row) === key).map(amountOf)) }))
    .sort((a, b) => b.amount - a.amount)
}

const itemsReply = (list: typeof totals.findTuitionItems, figure: string) =>
  reply(list, ({ school, fields }) => {
    const span = spanOf(fields)
    const counts = (voucher: Voucher) =>
      rules[figure]!(voucher) &&
      voucher.item_type === Number(fields.itemType) &&
      idsOf(fields).includes(voucher.orgId) &&
      within(span, voucher.chargetime) &&
      (voucher.item_name ?? '').includes(fields.searchData)
    const items = groupSums(
      vouchersOf(school).filter(counts),
      ({ item_name = '' }) => item_name,
      ({ paymoney }) => paymoney,
    ).map(({ key, amount }) => ({ item_name: key, hasTotalMoney: amount }))
    return { page: pageOf(items, fields.pageNo, fields.pageSize) }
  })

function describeActivity(school: School, sale: Sale) {
  const sold = describeSale(school, sale)
  const { giftBagName: gbName, trueName: salesName, wxPayMoney } = sold
  return { ...sold, name: sale.buyer.name, gbName, salesName, payMoney: wxPayMoney, rsPayMoney: wxPayMoney }
}

const activityReplies = Object.entries(totals.activityKinds).flatMap(([kind, found]) => {
  const { findActivities, findOrders, findOrder } = found!
  const sold = (school: School, fields: Asked) =>
    paidSales(school, idsOf(fields), spanOf(fields)).filter(({ campaign }) => campaign.kind === kind)
  return [
    reply(findActivities, ({ school, fields }) => {
      const sales = sold(school, fields)
      const rows = groupSums(sales, ({ campaignId }) => String(campaignId), keptOf).map(
        ({ key, amount }) => ({
          gbName: sales.find(({ campaignId }) => String(campaignId) === key)!.campaign.name,
          sumWxPay: amount,
          shopid: key,
        }),
      )
      return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
    }),
    reply(findOrders, ({ school, fields }) => {
      const rows = sold(school, fields)
        .filter(({ campaignId }) => String(campaignId) === fields.shopid)
        .map((one) => describeActivity(school, one))
      return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
    }),
    reply(findOrder, ({ school, fields }) => {
      const sale = salesOf(school).find(
        ({ id, campaign }) => id === Number(fields.id) && campaign.kind === kind,
      )
      if (!sale) throw new Refused('订单不存在')
      return { result: describeActivity(school, sale) }
    }),
  ]
})

const monthSpan = (year: string, first: number, last = first): Span => {
  const start = dayjs(`${year}-01-01`)
  const day = (month: number) => start.add(month, 'month').format('YYYY-MM-DD')
  return { from: day(first - 1), to: day(last) }
}

export default [
  reply(totals.findFigures, ({ school, fields }) => {
    const span = spanOf(fields)
    const figures = moneyFigures(school, idsOf(fields), span)
    const older = olderFigures(school, idsOf(fields), span, figures.总收入!)
    const { type = 1, is_item } = fields as { type?: string; is_item?: string }
    return {
      ...echoTimes(span),
      bean: {
        ...Object.fromEntries(
          read(fields.options).map((name) => [name, { ...figures, ...older }[name] ?? 0]),
        ),
        ...breakdown(school, idsOf(fields), span, Number(type), is_item === '1'),
      },
      sourceList:
        fields.groupByorg === 'yfBySourceid' ? [{ sourceid: 2, hasTotalMoney: figures.应付款 }] : [],
    }
  }),
  itemsReply(totals.findTuitionItems, '已确认收入'),
  itemsReply(totals.findExpenseItems, '已确认支出'),
  itemsReply(totals.findReceivableItems, '应收款'),
  ...activityReplies,
  reply(totals.findDays, ({ fields }) => echo(spanOf(fields))),

  reply(totals.findCollected, ({ school, fields }) => {
    const span = spanOf(fields)
    const collected = (orgIds: number[]) =>
      fields.sourceId === '2' ? 0 : moneyFigures(school, orgIds, span).收款码收款!
    const whole = collected(idsOf(fields))
    return {
      ...echoTimes(span),
      bean: { 收款码收款: whole },
      orgList: idsOf(fields).map((orgId) => ({ orgId, amount: collected([orgId]) })),
      // Nothing but orders is paid by QR code here.
      sourceTypeList: [{ sourceType: 0, amount: whole }],
    }
  }),
  reply(totals.findQrPayments, ({ school, fields }) => {
    const span = spanOf(fields)
    const paid = fields.sourceType0 === '1' ? qrPayments(school, idsOf(fields), span) : []
    const rows = paid
      .sort((a, b) => b.record.chargetime.localeCompare(a.record.chargetime))
      .map(({ order, record }) => ({
        leshua_order_id: `LS${record.id}`,
        status: 2,
        orgName: order.content.orderOrgName,
        amount: record.paymoney,
        studentName: order.content.name,
        sourceId: 0,
        payTime: record.chargetime,
        orderId: `${orderNumber(order)}@${record.id}`,
      }))
    return { ...echo(span), page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),

  reply(totals.findCash, ({ school, fields }) => {
    const span = monthSpan(fields.year, Number(fields.month1), Number(fields.month2))
    return {
      orgList: idsOf(fields).map((id) => ({ id, money: moneyFigures(school, [id], span).现金余额 })),
    }
  }),
  reply(totals.findCashByMonth, ({ school, fields }) => {
    const year = fields.date1.slice(0, 4)
    const months = Array.from({ length: 12 }, (_, place) => ({
      id: place + 1,
      figures: moneyFigures(school, idsOf(fields), monthSpan(year, place + 1)),
    }))
    const listOf = (name: string) => months.map(({ id, figures }) => ({ id, money: figures[name]! }))
    return { monthList: listOf('现金余额'), srList: listOf('总收入'), zcList: listOf('支出') }
  }),

  reply(totals.findArrears, ({ school, fields }) => {
    const owed = ordersInArrears(school, idsOf(fields))
    const rows = groupSums(
      owed,
      ({ order_num = '' }) => order_num,
      ({ paymoney }) => paymoney,
    ).map(({ key, amount }) => {
      const order = school.orders.find((one) => orderNumber(one) === key)!
      const payDateStr = owed.find(({ order_num }) => order_num === key)!.chargetime.slice(0, 10)
      return {
        orderId: order.id,
        hasmoney: amount,
        payDateStr,
        orderContent: JSON.stringify(order.content),
      }
    })
    rows.sort((a, b) => b.payDateStr.localeCompare(a.payDateStr))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
]
