import { expect, test } from 'vitest'
import { phoneText, searchText } from './phoneNumber'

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
  [' 139 1000 0000', '13910000000'],
  ['Li Lei ', 'Li Lei'],
  ['DD-2026-12', 'DD-2026-12'],
])('"%s" is searched for as "%s"', (typed, text) => expect(searchText(typed)).toBe(text))
