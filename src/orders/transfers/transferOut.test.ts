import { expect, test } from 'vitest'
import {
  keepChanges,
  stepHours,
  transferOut,
  transferTotals,
  withAmount,
  withHours,
  type TransferOut,
} from './transferOut'

const given = {
  detail_id: 1,
  packageName: '',
  course_name: '',
  order_num: '',
  package_type: 0,
  left_count: 10,
  actual_price: 80,
  theory_left_value: 800,
}
const thirds = { ...given, left_count: 3, actual_price: 333.34, theory_left_value: 1000 }
const worthless = { ...given, theory_left_value: 0, actual_price: 0 }

/** Lessons, their value, what is credited, and the fee. */
test.each([
  ['all of it', transferOut(given), [10, 800, 800, 0]],
  ['all of it as a fee', transferOut(given, { asFee: true }), [10, 800, 0, 800]],
  ['a part of the amount', withAmount(transferOut(given), 500), [10, 800, 500, 300]],
  ['more than it is worth', withAmount(transferOut(given), 900), [10, 800, 800, 0]],
  ['fewer lessons after an amount', withHours(withAmount(transferOut(given), 500), 9), [9, 720, 720, 0]],
  ['more lessons than are left', withHours(transferOut(given), 12), [10, 800, 800, 0]],
  ['no lessons', withHours(transferOut(given), 0), [0, 0, 0, 0]],
  ['a rounded price', withHours(transferOut(thirds), 2), [2, 666.68, 666.68, 0]],
  ['all lessons again', withHours(withHours(transferOut(thirds), 2), 3), [3, 1000, 1000, 0]],
  ['an amount for nothing', withAmount(transferOut(worthless), 50), [10, 0, 0, 0]],
])('%s', (_, { target_count, left_value, target_value, service_charge }, expected) => {
  expect([target_count, left_value, target_value, service_charge]).toEqual(expected)
})

/** Two of the ten lessons have been taken meanwhile. */
test.each([
  ['nothing', {}, (row) => row, [8, 640, 640, 0]],
  ['nothing of a fee', { asFee: true }, (row) => row, [8, 640, 0, 640]],
  ['fewer lessons', {}, (row) => withHours(row, 5), [5, 400, 400, 0]],
  ['lessons that are gone', {}, (row) => withHours(row, 9), [8, 640, 640, 0]],
  ['the amount', {}, (row) => withAmount(row, 500), [8, 640, 500, 140]],
  ['to more than is left', {}, (row) => withAmount(row, 700), [8, 640, 640, 0]],
  ['both', { asFee: true }, (row) => withAmount(withHours(row, 5), 100), [5, 400, 100, 300]],
] satisfies [string, { asFee?: boolean }, (row: TransferOut) => TransferOut, number[]][])(
  'of a package that was read again what the user has changed stays: %s',
  (_, fee, changed, expected) => {
    const [proposed, now] = [given, { ...given, left_count: 8, theory_left_value: 640 }].map((one) =>
      transferOut(one, fee),
    ) as [TransferOut, TransferOut]
    const held = { ...changed(proposed), checked: false }
    const { checked, ...row } = keepChanges(held, proposed, now)
    expect(checked).toBe(false)
    expect([row.target_count, row.left_value, row.target_value, row.service_charge]).toEqual(expected)
  },
)

test('a step leaves the last lesson and stops at what is left', () => {
  expect([stepHours(1, -1, 10), stepHours(1.5, -1, 10), stepHours(9.5, 1, 10), stepHours(10, 1, 10)]).toEqual(
    [1, 0.5, 10, 10],
  )
})

test('sums are made to the cent', () => {
  const rows = [0.1, 0.2].map((amount) => withAmount(transferOut(given), amount))
  expect(transferTotals(rows)).toEqual({ left_value: 1600, target_value: 0.3, service_charge: 1599.7 })
})
