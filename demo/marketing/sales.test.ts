import { expect, test } from 'vitest'
import { openSchool } from '../index'
import { sumOf } from '../school'
import { date } from '../time'
import { figuresAt } from '../workbench/figures'
import { keptOf, paidSales } from './sales'

test('over a year the boards count what the campaigns sold, and every buyer is a customer', () => {
  const { records } = openSchool({ past: true })
  const span = { from: date(-364), to: date(1) }
  const figures = figuresAt(records, '11,12,13', span, ['活动总收入', '拼团订单', '总收入', '学费总收入'])
  const sales = paidSales(records, [11, 12, 13], span)
  const campaigns = sales.filter(({ campaign }) => campaign.kind !== '在线报课')
  expect(campaigns.length).toBeGreaterThan(300)
  expect(figures.活动总收入).toBe(sumOf(campaigns.map(keptOf)))
  expect(figures.总收入).toBe(sumOf([figures.活动总收入!, figures.学费总收入!]))
  expect(figures.拼团订单).toBe(sales.filter(({ campaign }) => campaign.kind === '拼团').length)

  const buyers = new Set(records.giftBagOrders.map(({ studentId }) => studentId))
  const leads = records.customers.filter(({ customerSource }) => customerSource === '线上活动')
  expect(leads.length).toBeGreaterThan(20)
  expect(leads.filter(({ id }) => !buyers.has(id))).toEqual([])
})
