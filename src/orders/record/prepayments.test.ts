import { expect, test } from 'vitest'
import { allocatePrepayments, oldestFirst } from './prepayments'

const prepaid = (id: number, djSurplusMoney: number) => ({
  id,
  order_num: `D${id}`,
  djSurplusMoney,
  createtime: '',
})

test.each([
  [600, [500, 100], 600],
  [1000, [500, 300], 800],
  [500, [500, 0], 500],
  [0, [0, 0], 0],
  [-3, [0, 0], 0],
  [500.1, [500, 0.1], 500.1],
])('%d is covered by %j, the oldest order first', (toCover, used, dingJin) => {
  const answer = allocatePrepayments(oldestFirst([prepaid(7, 300), prepaid(3, 500)]), toCover)
  expect(answer.dingJins.map(({ id, usedMoney }) => [id, usedMoney])).toEqual([
    [3, used[0]],
    [7, used[1]],
  ])
  expect(answer.dingJin).toBe(dingJin)
})
