import { expect, test } from 'vitest'
import { landlineText, phoneText, searchText } from './phoneNumber'

test.each([
  ['139 1000 0000', '13910000000'],
  ['+86 139-1000-0000', '13910000000'],
  ['１３９１０００００００ ', '13910000000'],
  ['(010) 1234-5678', '01012345678'],
  // As phones copy it from their address book.
  ['\u202d139 1000 0000\u202c', '13910000000'],
  ['139a', '139a'],
])('"%s" is typed as the number "%s"', (typed, number) => expect(phoneText(typed)).toBe(number))

test.each([
  ['0571-', '0571-'],
  ['0571 - 8888 6666', '0571-88886666'],
  ['０９１２－３４５６７８', '0912-345678'],
  ['057188886666', '057188886666'],
  ['+86 138-0013-8000', '13800138000'],
  ['0086-13800138000', '13800138000'],
])('"%s" is typed as "%s" where it may be a landline', (typed, text) =>
  expect(landlineText(typed)).toBe(text),
)

test.each([
  [' 139 1000 0000', '13910000000'],
  ['Li Lei ', 'Li Lei'],
  ['DD-2026-12', 'DD-2026-12'],
])('"%s" is searched for as "%s"', (typed, text) => expect(searchText(typed)).toBe(text))
