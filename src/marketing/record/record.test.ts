import { expect, test } from 'vitest'
import { answersIn } from './buyerForm'
import { shortNickname } from './names'
import { rowsIn } from './rowsIn'

test('what a buyer filled in is read pair by pair', () => {
  expect(answersIn('姓名:王子轩;;没有冒号;时间:10:30;备注:;')).toEqual([
    { label: '姓名', value: '王子轩' },
    { label: '没有冒号', value: undefined },
    { label: '时间', value: '10' },
    { label: '备注', value: '' },
  ])
})

test.each([
  [String.raw`\u738b\u5973\u58eb`, '王女士'],
  ['a'.repeat(15), 'a'.repeat(15)],
  ['a'.repeat(20), `${'a'.repeat(15)}...`],
  [`${'a'.repeat(14)}😊bc`, `${'a'.repeat(14)}...`],
  ['', ''],
])('the nickname %s is shown as %s', (escaped, shown) => {
  expect(shortNickname(escaped)).toBe(shown)
})

test('totals that are missing, null or unreadable count as none', () => {
  const example = { pay: 0 }
  expect(rowsIn('{"Rows":[{"pay":"3"},{"pay":null}]}', example)).toEqual([{ pay: 3 }, { pay: 0 }])
  for (const text of ['', '{', 'null', '{"Rows":null}']) expect(rowsIn(text, example)).toEqual([])
})
