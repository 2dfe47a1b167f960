import { expect, test } from 'vitest'
import { renderMoney } from '../record/money'
import { campusRows } from './campusRows'
import { axisLimits } from './cwmenuTotalXjye/axis'

test.each([
  ['12.00', '12'],
  ['12.50', '12.5'],
  ['12.05', '12.05'],
  ['0.00', '0'],
  ['1200', '1200'],
  ['', ''],
])('%s is written as "%s"', (text, short) => {
  expect(renderMoney(text)).toBe(short)
})

test.each([
  [[0, 0], 0, 10],
  [[123.45, -5], -10, 200],
  [[9.99], 0, 10],
  [[0.5, -123.45], -200, 1],
  [[-950], -1000, 10],
])('a chart of %j runs from %d to %d', (amounts, min, max) => {
  expect(axisLimits(amounts)).toEqual({ min, max })
})

test('campuses stand by amount, equal ones as they came, and each once', () => {
  const campuses = [1, 2, 3, 4, 2].map((orgId) => ({ orgId, orgName: `校区${orgId}` }))
  const rows = campusRows(campuses, '3,2,1', [
    { orgId: 2, amount: 300 },
    { orgId: 4, amount: 900 },
  ])
  expect(rows.map(({ orgId, amountStr }) => `${orgId}: ${amountStr}`)).toEqual([
    '2: 300.00',
    '1: 0.00',
    '3: 0.00',
  ])
})
