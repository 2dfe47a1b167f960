import type { Seeds } from '../school'
import { campuses } from '../shell/seed'
import { time } from '../time'
import type { Goods, StockLine, Warehouse } from './records'

/** With how many pieces the first campus has of each. */
const known: [name: string, format: string, price: number, amount: number][] = [
  ['美术工具箱', '', 168, 26],
  ['训练服套装', '蓝色 110cm', 239, 12],
  ['训练服套装', '蓝色 120cm', 239, -3],
  ['训练服套装', '蓝色 130cm', 239, 8],
  ['编程教材', '', 58, 0],
  ['24色水彩颜料', '', 46, 41],
  ['儿童画架', '', 129, 6],
  ['5号篮球', '', 98, 15],
  ['机器人主控板', '标准版', 399, 4],
]

const goods = known.map(([name, format, price], place): Goods => ({
  ...{ id: 601 + place, name, typeName: '教学物品', format, price },
  ...{ minPrice: Math.floor(price * 0.8), costPrice: Math.floor(price * 0.6) },
}))

const makeWarehouses = (): Warehouse[] =>
  campuses.map(({ orgId, orgName }, place) => ({ id: 31 + place, orgId, name: `${orgName}仓库` }))

/** What was counted when the school began to keep its stock here. */
const makeLines = (warehouses: Warehouse[]): StockLine[] =>
  warehouses.flatMap(({ id: warehouseId }, place) =>
    known.map(([, , price, amount], row) => ({
      ...{ id: 70001 + place * 20 + row, documentId: 72001 + place, kind: 2 as const, state: 1 as const },
      ...{ goodsId: 601 + row, warehouseId, amount: amount > 0 ? amount + place * 2 : amount },
      ...{ unitPrice: Math.floor(price * 0.6), creatorId: 24, createTime: time(-45, '09:00') },
      ...{ verifierId: 21, verifyTime: time(-45, '10:00'), remark: '期初盘点' },
    })),
  )

export default {
  warehouses: ({ rows }) => (rows ? makeWarehouses() : []),
  goods: ({ rows }) => (rows ? goods : []),
  stockLines: ({ warehouses }) => makeLines(warehouses),
} satisfies Seeds
