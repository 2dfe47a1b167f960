import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ageOf, displayName, isPhone, levelOf, parseGroups, tint, toLabels } from './customer'

beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 2, 5) }))
afterEach(() => vi.useRealTimers())

test('phone numbers', () => {
  const valid = ['13800001234', '19912345678', '51234567', '91234567', '0912345678']
  const invalid = [
    '',
    '12800001234',
    '81234567',
    '09123456789',
    '138 0000123',
    '+8613800001234',
    ' 13800001234',
  ]
  expect(valid.filter((text) => !isPhone(text))).toEqual([])
  expect(invalid.filter(isPhone)).toEqual([])
})

test.each([
  ['', ''],
  ['2024-12-31', '0'],
  ['2025-01-01', '-1'],
  ['2018-03-05 00:00:00', '6'],
  ['2018-03-06', '5'],
  ['2018-04-01', '5'],
  ['2018-02-28', '6'],
])('born on "%s", a child is "%s" on 5 March 2024', (birthday, age) => {
  expect(ageOf(birthday)).toBe(age)
})

test('a customer is called by name, else by nickname, else as visitor', () => {
  expect(displayName({ name: '小明', userNickName: 'x' })).toBe('小明')
  expect(displayName({ userNickName: '\\u738b%u82B3\\41 100%' })).toBe('王芳A 100%')
  expect(displayName({ visitorId: 88 })).toBe('访客88')
})

test('levels and labels survive what a record may hold', () => {
  expect(['意向度高', '', '别的'].map(levelOf)).toEqual([1, 0, 0])
  expect([undefined, null, '', 'null', '{', '[null, {"name": "兴趣"}]'].flatMap(parseGroups)).toEqual([])
  expect(toLabels([{ name: '兴趣', color: 'rgb(1,2,3)', tags: ['美术', '篮球'] }])).toEqual([
    { title: '兴趣', tagName: '美术', color: 'rgb(1,2,3)' },
    { title: '兴趣', tagName: '篮球', color: 'rgb(1,2,3)' },
  ])
  expect(tint('rgb(1,2,3)', 0.4)).toBe('rgba(1,2,3,0.4)')
  const [plain] = toLabels(parseGroups('[{"name": "兴趣", "color": null, "tags": ["美术"]}]'))
  expect(tint(plain!.color)).toBe('rgba(130,130,130,0.2)')
})
