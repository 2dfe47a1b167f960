import { expect, test, vi } from 'vitest'
import { findStockLines } from './operations'
import { returnContent, returnTypeName, returnUrl } from './stockUtil'

test.each([
  { type: 0, stocktype: 0, name: '采购入库', page: '2CGRk' },
  { type: 3, stocktype: 1, name: '采购入库', page: '2CGRk' },
  { type: 1, stocktype: 0, name: '普通出库', page: '2CGRk' },
  { type: 1, stocktype: 2, name: '调拨出库', page: '2DBCk' },
  { type: 4, stocktype: 2, name: '调拨出库', page: '2CGRk' },
  { type: 1, stocktype: 3, name: '', page: '' },
  { type: 4, stocktype: 3, name: '', page: '2CGRk' },
  { type: 7, stocktype: 0, name: '调拨入库', page: '2CGRk' },
  { type: 8, stocktype: 0, name: '要货调拨出库', page: '' },
  { type: 12, stocktype: 0, name: '', page: '' },
])('a line of kind $type/$stocktype is called "$name"', ({ type, stocktype, name, page }) => {
  expect(returnTypeName(type, stocktype)).toBe(name)
  const url = page && `/pages/stockManage/stockManage${page}?id=7&type=${type}`
  expect(returnUrl({ id: 7, type, stocktype })).toBe(url)
})

test('a line tells who made it, when, and how it stands', () => {
  vi.useFakeTimers({ now: new Date('2024-06-12T10:00:00') })
  const example = findStockLines.settings.answer.data[0]!
  const told = (create_time: string, verify_status = 0, type = 0) =>
    returnContent({ ...example, creator_name: '吴', create_time, verify_status, type }, '采购入库')
  expect([
    told('2024-06-12 08:00:00', 3),
    told('2024-06-09 08:00:00'),
    told('2024-06-01 08:00:00'),
    told('2024-01-01 08:00:00', -1),
    told('2023-12-31 08:00:00', 2, 6),
  ]).toEqual([
    '吴  刚刚作废的  采购入库',
    '吴  于星期天申请的  采购入库',
    '吴  于06/01申请的  采购入库',
    '吴  于2024/01/01拒绝的  采购入库',
    '吴    采购入库(已发货)',
  ])
  vi.useRealTimers()
})
