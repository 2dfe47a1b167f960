import { expect, test } from 'vitest'
import { managementGroups } from './catalogue'
import { figureText, groupFigures, keyFigures, ownFigures } from './figures'

test('a value shows as it came, unless it is missing or too long', () => {
  const values = [0, '0', '', null, undefined, false, 1234567.891, '1234567.891', '数据统计中，请稍后查看']
  expect(values.map(figureText)).toEqual([
    '0',
    '0',
    '-',
    '-',
    '-',
    '-',
    '1234567.89',
    '1234567.89',
    '数据统计中，请稍后查看',
  ])
  const names = ['在读学员', '总收入', '剩余课时', '出勤率', '回评率']
  const key = keyFigures(names, { 在读学员: 0, 总收入: 7.5, 剩余课时: null, 出勤率: 88 })
  expect(key.map(({ text }) => text)).toEqual(['0', '7.50', '-', '88%', '-'])
})

test('both own boards read their values from one answer', () => {
  const values = { 出勤学员0: 4, 出勤学员1: 9, 个人销售业绩0: 12.5, 出勤率1: 75 }
  const shown = (...args: Parameters<typeof ownFigures>) =>
    ownFigures(...args).map(({ name, text, large }) => [name, text, large])
  expect(shown('sales', ['出勤学员', '个人销售业绩'], values)).toEqual([
    ['个人销售业绩', '12.5', true],
    ['出勤学员', '4', false],
  ])
  expect(shown('teaching', ['出勤率', '出勤学员'], values)).toEqual([
    ['出勤率', '75%', false],
    ['出勤学员', '9', false],
  ])
})

test.each([
  { group: '教务', name: '出勤学员', now: 5, before: 8, shown: '5 -3' },
  { group: '教务', name: '约课学员', now: 5, before: 5, shown: '5 +0' },
  { group: '教务', name: '约课学员', now: 5, before: undefined, shown: '5' },
  { group: '教务', name: '约课学员', now: null, before: 1, shown: '-' },
  { group: '教务', name: '在读学员', now: 5, before: 4, shown: '5' },
  { group: '销售', name: '销售业绩', now: 0.3, before: 0.1, shown: '0.3 +0.2' },
  { group: '线上', name: '商城成交额', now: '10.456', before: 0, shown: '10.46 +10.46' },
  { group: '财务', name: '支出', now: null, before: 20, shown: '0 -20' },
  { group: '财务', name: '现金余额', now: 80, before: 20, shown: '80' },
])('$name of $now after $before shows "$shown"', ({ group, name, now, before, shown }) => {
  const figures = managementGroups.find(({ title }) => title === group)!
  const { text, change } = groupFigures(figures, { [name]: now }, { [name]: before }).find(
    (figure) => figure.name === name,
  )!
  expect([text, change?.text].filter(Boolean).join(' ')).toBe(shown)
})
