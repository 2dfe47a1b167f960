import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { accAdd } from '@/shell/numbers'
import { openSchool } from '~/demo'
import { fileApplication } from '~/demo/finance/applications'
import { moneyFigures, ordersInArrears, rules } from '~/demo/finance/figures'
import { isAskedFor } from '~/demo/finance/ledger'
import type { Voucher } from '~/demo/finance/vouchers'
import { voucherRules } from '../applications/voucherRules'
import {
  expenses,
  payables,
  receivables,
  tuition,
  vouchersOfItem,
  type Line,
  type TotalsTable,
} from './tables'

/** Every kind of voucher that a school books: subject, business, items. */
const kinds: [type: number, businesses: (number | undefined)[], items: number[]][] = [
  [1, [0, 1, 2, 4, 10, 12, 14, 15], [0, 1, 2, 4]],
  [1, [undefined], [3]],
  [1, [20], [6]],
  [1, [16], [4]],
  [2, [9, 11, 12], [0, 1, 2, 4]],
  [2, [5, 6, 13], [5]],
  [2, [16], [4]],
  [5, [7, 8, 12], [0, 1, 2, 4]],
  [6, [5, 6, 12], [4]],
]
const reviews = (type: number) => (type === 5 ? [1] : [1, 0, -1])
const booked: Voucher[] = kinds.flatMap(([type, businesses, items]) =>
  businesses.flatMap((settlement_type) =>
    items.flatMap((item_type) =>
      reviews(type).map((review_status) => ({
        type,
        settlement_type,
        item_type,
        review_status,
        item_name: '画笔',
        orgId: 11,
        creatorId: 21,
        tel: '',
        paymoney: 1,
        chargetime: '',
        sourceid: 2,
      })),
    ),
  ),
)

const asText = ({ type, settlement_type, item_type, review_status }: Voucher) =>
  `${type}/${settlement_type}/${item_type}/${review_status}`

/** What the server counts for a figure, and what the ledger lists for its line. */
function compare({ type }: TotalsTable, { figure, vouchers }: Line) {
  const { title: _, ...filter } = vouchers!
  const { itemName, ...asked } = { itemName: undefined, ...filter, type }
  const fields = Object.fromEntries(
    Object.entries({ ...asked, item_name: itemName })
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, String(value)]),
  )
  const rule = rules[String(figure)]!
  return {
    counted: booked.filter(rule).map(asText),
    listed: booked.filter((voucher) => isAskedFor(voucher, fields)).map(asText),
  }
}

const linesOf = (table: TotalsTable): Line[] => [
  ...[...(table.above ?? []), ...(table.below ?? [])].flatMap(({ lines }) => lines),
  ...table.business,
  ...(table.items?.of ?? []).map((category) => ({ ...category, vouchers: vouchersOfItem(category, '画笔') })),
  { ...table.sum, vouchers: table.all },
]

test.each([tuition, expenses, receivables, payables])(
  'each figure of "$title" leads to exactly the vouchers that it counts',
  (table) => {
    for (const line of linesOf(table).filter(({ vouchers }) => vouchers)) {
      const { counted, listed } = compare(table, line)
      // The server lists trial lessons apart from all other income.
      const isTrial = (voucher: string) => line.vouchers === tuition.all && voucher.startsWith('1/10/')
      expect(counted.length, line.text).toBeGreaterThan(0)
      expect(listed, line.text).toEqual(counted.filter((voucher) => !isTrial(voucher)))
    }
  },
)

/** A school in which every kind of voucher that can be entered by hand has been entered. */
function schoolWithVouchers() {
  const { records } = openSchool()
  const [{ content }] = records.applications as [(typeof records.applications)[0]]
  for (const subjectType of [1, 2, 5, 6]) {
    const { businesses, items } = voucherRules[subjectType]!
    for (const settlementType of businesses)
      for (const itemType of items) {
        const kind = { formType: 2, subjectType, settlementType, itemType }
        fileApplication(records, { userId: 21 }, { content: { ...content, ...kind }, approverIds: [] })
      }
  }
  return records
}

test.each([[[11]], [[12, 13]], [[11, 12, 13]]])('the money of the campuses %j adds up', (orgIds) => {
  const school = schoolWithVouchers()
  const spans = [
    { from: '2020-01-01', to: '2100-01-01' },
    { from: dayjs().format('YYYY-MM-01'), to: '2100-01-01' },
  ]
  for (const span of spans) {
    const figures = moneyFigures(school, orgIds, span)
    // What was entered by hand has no order that a cashier could settle.
    expect(ordersInArrears(school, orgIds).filter(({ spFlow }) => spFlow)).toEqual([])
    const sum = (lines: { sign?: string; figure: string | string[] }[]) =>
      lines
        .flatMap(({ sign, figure }) =>
          [figure].flat().map((name) => (figures[name] ?? 0) * (sign === '-' ? -1 : 1)),
        )
        .reduce((all, one) => accAdd(all, one), 0)
    for (const { title, business, items, sum: whole, result } of [tuition, expenses, receivables, payables]) {
      expect(sum(business), title).toBe(sum([whole]))
      if (items) expect(sum(items.of), title).toBe(sum([whole]))
      const [total, ...terms] = [...result.terms].reverse()
      if (terms.length) expect(sum(terms), title).toBe(sum([total!]))
    }
  }
})
