import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'
import { balanceChanges } from './balance'

test('each change of a balance tells what it left behind', async () => {
  const rows = [
    { record_type: 2, paymoney: '99.90', chargetime: 'c' },
    { record_type: 1, paymoney: '300.00', chargetime: 'b' },
    { record_type: 1, paymoney: '0.10', chargetime: 'a' },
  ]
  expect(balanceChanges('200.20', rows).map(({ amount, after }) => [amount, after])).toEqual([
    ['-99.9', 200.2],
    ['+300', 300.1],
    ['+0.1', 0.1],
  ])
  const app = await openApp('/pages/balanceRecord/balanceRecord?student_id=1004')
  await app.sees('预存款充值')
  expect(app.shows('余额 1000')).toBe(true)
})
