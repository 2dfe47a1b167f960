/** What the workbench shows of customers and stock. */
import { findStock, findStockSold } from '../../src/stock/data'
import * as blocks from '../../src/workbench/blocks/operations'
import { rowsFor, type ListRow } from '../customers/lists'
import { pageOf, reply, type School } from '../school'
import { introducersAt } from './figures'
import { stockAt } from '../stock/stock'

const inTab: ((row: ListRow) => boolean)[] = [
  ({ studentType }) => studentType === '0',
  ({ studentType }) => studentType === '1',
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 1,
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 2,
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 3,
]

const byNewest = (timeOf: (row: ListRow) => string) => (a: ListRow, b: ListRow) =>
  timeOf(b).localeCompare(timeOf(a))

function sorted(rows: ListRow[], tab: string, code: string): ListRow[] {
  if (code === '2') return rows.sort(byNewest(({ followTime }) => followTime))
  if (tab !== '0') return rows.sort(byNewest(({ stopTime }) => stopTime))
  return code === '1'
    ? rows.sort((a, b) => a.intentionality.localeCompare(b.intentionality))
    : rows.sort(byNewest(({ createTime }) => createTime))
}

interface Amounts {
  product_name: string
  product_format: string
  amount: number
}

/** One line for each goods name, or for each of its formats. */
function addUp(lines: Amounts[], fields: Record<'duoGuiGeIndex' | 'productNameSearch', string>): Amounts[] {
  const sums = new Map<string, Amounts>()
  for (const line of lines) {
    if (!line.product_name.includes(fields.productNameSearch)) continue
    const product_format = fields.duoGuiGeIndex === '0' ? line.product_format : ''
    const key = `${line.product_name}/${product_format}`
    const amount = (sums.get(key)?.amount ?? 0) + line.amount
    sums.set(key, { ...line, product_format, amount })
  }
  return [...sums.values()]
}

function soldLines({ goodsLines, customers }: School, orgIds: number[]): Amounts[] {
  return goodsLines
    .filter(({ studentId }) => {
      const buyer = customers.find(({ id }) => id === studentId)
      return buyer && orgIds.includes(buyer.org_id)
    })
    .map(({ goodname, shopFormat, count }) => ({
      product_name: goodname,
      product_format: shopFormat,
      amount: -count,
    }))
}

const idsOf = (text: string) => text.split(',').map(Number)

export default [
  reply(blocks.findTopReferrers, ({ school, fields }) => ({
    list: introducersAt(school, fields.orgIds).slice(0, 3),
  })),
  reply(blocks.findFollowedStudents, ({ school, user: { userId }, fields }) => {
    const { orgId, searchInput, followSelected, tab2num, chnum, pageNo, pageSize } = fields
    const isOwn = ({ mainOwners, followers }: ListRow) =>
      (followSelected !== '2' && mainOwners.includes(userId)) ||
      (followSelected !== '1' && followers.includes(userId))
    const own = rowsFor(school, { ...fields, orgIds: orgId, inputSearchData: searchInput }).filter(isOwn)
    const [count0, count1, count2, count3, count4] = inTab.map((belongs) => own.filter(belongs).length)
    const rows = sorted(own.filter(inTab[Number(tab2num)]!), tab2num, chnum)
    return {
      page: { ...pageOf(rows, pageNo, pageSize), page: Number(pageNo) },
      ...{ count0, count1, count2, count3, count4 },
    }
  }),
  reply(findStock, ({ school, fields }) => {
    const here = stockAt(school, idsOf(fields.orgids)).map(({ goods, amount }) => ({
      product_name: goods.name,
      product_format: goods.format,
      amount,
    }))
    return { data: addUp(here, fields).map((line) => ({ ...line, total_amount: line.amount })) }
  }),
  reply(findStockSold, ({ school, fields }) => {
    const sold = soldLines(school, idsOf(fields.orgids))
    return { data: addUp(sold, fields).map((line) => ({ ...line, checkOutAmount: line.amount })) }
  }),
]
