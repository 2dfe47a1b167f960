import { expect, test } from 'vitest'
import { faultIn, newContact, newEntries } from './baseInfo'

const good = { ...newContact(), tel: '13800000001', relation: '奶奶' }

test.each([
  { tel: '', contacts: [newContact()], fault: '主联系人手机号不能为空。' },
  { tel: '12800000000', contacts: [newContact()], fault: '主联系人手机号不正确。' },
  { tel: '139 0000 0000', contacts: [], fault: '主联系人手机号不正确。' },
  { tel: '13900000000', contacts: [good, { ...good, tel: '' }], fault: '第2个其他联系人手机号不能为空。' },
  {
    tel: '13900000000',
    contacts: [{ ...good, tel: '1' }, newContact()],
    fault: '第1个其他联系人手机号不正确。',
  },
  { tel: '13900000000', contacts: [{ ...good, relation: '' }], fault: '第1个其他联系人关系不能为空。' },
  { tel: '13900000000', contacts: [good], fault: undefined },
])('$tel with $contacts.length others: $fault', ({ fault, ...entries }) => {
  expect(faultIn({ ...newEntries(), ...entries })).toBe(fault)
})
