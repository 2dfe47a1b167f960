/** What lies in the warehouses, and how it gets in and out. */
import { nextId, type School } from '../school'
import { now } from '../time'
import type { Goods, StockLine, Warehouse } from './records'

/** The warehouse of a campus that its sales come from. */
export const warehouseAt = ({ warehouses }: School, orgId: number): Warehouse | undefined =>
  warehouses.find((one) => one.orgId === orgId)

export const goodsNamed = ({ goods }: School, name: string, format: string): Goods | undefined =>
  goods.find((one) => one.name === name && one.format === format)

export function addStockLine(school: School, line: Omit<StockLine, 'id' | 'createTime'>): StockLine {
  const added = { id: nextId(school.stockLines, 70000), createTime: now(), ...line }
  school.stockLines.push(added)
  return added
}

export const nextDocument = ({ stockLines }: School) =>
  Math.max(72000, ...stockLines.map(({ documentId }) => documentId)) + 1

/** Pieces that a sale takes out of the stock of its campus, or that come back. Nobody needs to review them. */
export function moveSold(
  school: School,
  { orderId, orgId, creatorId }: { orderId: number; orgId: number; creatorId: number },
  sold: readonly { name: string; format: string; pieces: number }[],
): void {
  const warehouse = warehouseAt(school, orgId)
  const documentId = nextDocument(school)
  for (const { name, format, pieces } of sold) {
    const goods = goodsNamed(school, name, format)
    if (!goods || !warehouse) continue
    addStockLine(school, {
      ...{ documentId, kind: 5, state: 1, goodsId: goods.id, warehouseId: warehouse.id, amount: -pieces },
      ...{ unitPrice: goods.price, orderId, creatorId, verifierId: creatorId, verifyTime: now(), remark: '' },
    })
  }
}

export interface StockAmount {
  orgId: number
  warehouseId: number
  goods: Goods
  /** Less than none: they are owed to buyers. */
  amount: number
}

/** How many pieces of everything lie in each warehouse of some campuses: the sum of the lines that hold. */
export function stockAt({ warehouses, goods, stockLines }: School, orgIds: readonly number[]): StockAmount[] {
  return warehouses
    .filter(({ orgId }) => orgIds.includes(orgId))
    .flatMap(({ id: warehouseId, orgId }) => {
      const sums = new Map<number, number>()
      for (const line of stockLines)
        if (line.warehouseId === warehouseId && line.state === 1)
          sums.set(line.goodsId, (sums.get(line.goodsId) ?? 0) + line.amount)
      return goods
        .filter(({ id }) => sums.has(id))
        .map((one) => ({ orgId, warehouseId, goods: one, amount: sums.get(one.id)! }))
    })
}
