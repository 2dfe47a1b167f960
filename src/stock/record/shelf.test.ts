import { expect, test } from 'vitest'
import { groupGoods, soldText, stockText } from './shelf'

test('goods are grouped by name, with what was taken out before what is there', () => {
  const line = (
    product_name: string,
    product_format: string,
    checkOutAmount: number,
    total_amount?: number,
  ) => ({
    product_name,
    product_format,
    checkOutAmount,
    total_amount,
  })
  expect(groupGoods([line('球', '5号', 0, 7), line('画架', '', -2, 9), line('球', '7号', 0)])).toMatchObject([
    {
      name: '球',
      lines: [
        { format: '5号', amount: 7 },
        { format: '7号', amount: undefined },
      ],
    },
    { name: '画架', lines: [{ format: '', amount: -2 }] },
  ])
  expect([3, 0, -3, undefined].map((amount) => [stockText(amount).text, stockText(amount).warns])).toEqual([
    ['库存 3 件', false],
    ['库存 0 件', true],
    ['缺货 3 件', true],
    ['库存 0 件', false],
  ])
  expect([3, 0, -3, undefined].map((amount) => soldText(amount).text)).toEqual([
    '',
    '出库 0 件',
    '出库 3 件',
    '出库 0 件',
  ])
})
