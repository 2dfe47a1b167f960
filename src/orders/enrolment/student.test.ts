import { expect, test } from 'vitest'
import { studentRecord } from '../record/student'
import { faultIn } from './student'

test.each([
  ['typed', [], '请输入正确的手机号'],
  ['stored', ['61234567'], undefined],
])('a short phone number that is %s', (_, stored, fault) => {
  const student = { ...studentRecord, org_id: 11, name: '王子轩', tel: '61234567' }
  expect(faultIn(student, [], stored)).toBe(fault)
})
