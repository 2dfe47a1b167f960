import { expect, test } from 'vitest'
import {
  buildOrderContent,
  linesOf,
  noLines,
  orderTotals,
  readOrderContent,
  remarkOf,
  shareOf,
  type OrderHead,
} from './content'
import type { CourseLine, GoodsLine, PackageItem } from './lines'

const course = (change: Partial<CourseLine>) =>
  ({
    id: 57,
    name: '美术',
    packageid: 0,
    classcount: 1,
    freecount: 0,
    freeprice: 0,
    class_remark: '',
    ...change,
  }) as CourseLine
const goods = (id: number, change: Partial<GoodsLine> = {}) =>
  ({
    id,
    name: `物品${id}`,
    count: 1,
    price: 30,
    totalprice: 30,
    realFreeprice: 0,
    price_type: 1,
    ...change,
  }) as GoodsLine
const item = (id: number) =>
  ({ ...goods(id), good_name: `套件${id}`, goodformate: '', price_type: 2 }) as PackageItem

const head: OrderHead = {
  id: '',
  studentid: 1001,
  sex: 1,
  name: '王小明',
  tel: '13800000000',
  org_id: 11,
  orgName: '一校',
  orderOrgId: 12,
  orderOrgName: '二校',
  remark: '',
  reviewer_id: 21,
  reviewer: '林静',
  salesReceipt: '',
  uploadContract: '',
  orderSalemans: [shareOf(22, '陈晓明', 100)],
}

const lines = {
  ...noLines(),
  // Two half lessons at 33.33 are 16.67 each.
  studentCourses: [
    course({ count: 0.5, price: 33.33, totalprice: 16.67 }),
    course({ count: 0.5, price: 33.33, totalprice: 16.67 }),
  ],
  studentGoods: [goods(9, { count: 2, totalprice: 55, realFreeprice: 5 }), goods(3)],
  freeGoods: [goods(9, { price: 0, totalprice: 0, price_type: 0 })],
  stockPackages: [
    {
      id: 8,
      name: '乙',
      packageName: '乙',
      itemSize: 1,
      data: { id: 8, packageName: '乙', name: '乙', itemSize: 1 },
      items: [item(5)],
    },
    {
      id: 2,
      name: '甲',
      packageName: '甲',
      itemSize: 2,
      data: { id: 2, packageName: '甲', name: '甲', itemSize: 2 },
      items: [item(4), item(6)],
    },
  ],
  studentExpenses: [{ id: 1, expense_name: '保险', price: 20 }],
}

test('the order costs what its lines show, on the screen and for the server', () => {
  const totals = { totalprice: 233.34, freeprice: 5, truetotalprice: 228.34 }
  expect(orderTotals(lines)).toEqual(totals)
  const content = buildOrderContent(head, lines)
  expect(content).toMatchObject(totals)
  expect(content.orderDetails.reduce((sum, { totalprice }) => sum + totalprice, 0)).toBeCloseTo(228.34)
})

test('bookings stand in the order of the ids and are numbered by kind', () => {
  const { orderDetails, studentGoods } = buildOrderContent(head, lines)
  expect(orderDetails.map(({ uid, item_type, price_type }) => [uid, item_type, price_type])).toEqual([
    ['570000', 0, 1],
    ['570001', 0, 1],
    ['30100', 1, 1],
    ['90101', 1, 1],
    ['90200', 1, 0],
    ['40300', 2, 1],
    ['60301', 2, 1],
    ['50302', 2, 1],
    ['10400', 6, 1],
  ])
  expect(orderDetails.slice(5, 8).map(({ itemPackageName }) => itemPackageName)).toEqual(['甲', '甲', '乙'])
  expect(studentGoods.map(({ id, price_type }) => [id, price_type])).toEqual([
    [3, 1],
    [9, 1],
    [9, 0],
  ])
})

test.each([
  [{ packageid: 5, count: 2, classcount: 24, freecount: 4 }, '购买2个课包，含48课时，赠送4课时'],
  [{ count: 2.5 }, '购买2.5课时'],
])('%o reads "%s"', (change, text) => {
  expect(remarkOf(course(change))).toBe(text)
})

test('a stored order gives its lines back, and one that cannot be read gives none', () => {
  const stored = readOrderContent(JSON.stringify(buildOrderContent(head, lines)))
  expect(orderTotals(linesOf(stored))).toEqual(orderTotals(lines))
  expect(linesOf(stored).freeGoods).toHaveLength(1)
  const older = { studentGoods: [goods(1, { shopFormat: 'null', shopFormatStr: 'null' })] }
  expect(readOrderContent(JSON.stringify(older)).studentGoods).toMatchObject([
    { shopFormat: '', shopFormatStr: '' },
  ])
  for (const text of [undefined, '', '{"studentCourses":'])
    expect(linesOf(readOrderContent(text))).toEqual(noLines())
})
