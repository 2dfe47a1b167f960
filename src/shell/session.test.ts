import { beforeEach, expect, test, vi } from 'vitest'
import { $parseNumber, accAdd, accMul } from './numbers'
import {
  $fullImgUrl,
  $getActiveAuthors,
  $getActiveOrg,
  $getSimpleUser,
  $setUser,
  endSession,
} from './session'
import { $renderChatTime } from './times'
import { $checkAppVersion } from './version'

const user = {
  userId: 7,
  trueName: '林静',
  imgBasePath: 'https://img.example/',
  unknownField: 'kept',
  roles: [
    { roleId: 1, roleName: '校长', authors: ['校长看板'] },
    { roleId: 2, roleName: '销售', authors: [] },
  ],
  orgs: [
    { orgId: 3, orgName: '东校区' },
    { orgId: 4, orgName: '西校区' },
  ],
  masterOrgs: [{ orgId: 9, orgName: '总校' }],
}

beforeEach(() => {
  localStorage.clear()
  $setUser(JSON.stringify(user))
})

test.each([
  ['3', { orgId: '3', orgName: '东校区' }],
  ['4,3', { orgId: '4,3', orgName: '多个校区' }],
  ['3,7', { orgId: '3', orgName: '东校区' }],
  ['', { orgId: '3', orgName: '东校区' }],
  ['999', { orgId: '3', orgName: '东校区' }],
])('campus ids "%s" select %o', (ids, selection) => {
  expect($getActiveOrg(ids)).toEqual(selection)
})

test('a headmaster chooses from the headmaster’s campuses, anyone else from the own ones', () => {
  localStorage.setItem('jsnum', '1')
  expect($getActiveAuthors()).toEqual(['校长看板'])
  expect($getActiveOrg()).toEqual({ orgId: '9', orgName: '总校' })
  $setUser(JSON.stringify({ ...user, masterOrgs: [] }))
  expect($getActiveOrg()).toEqual({ orgId: '3', orgName: '东校区' })
  $setUser(JSON.stringify({ ...user, orgs: [], masterOrgs: [] }))
  expect($getActiveOrg()).toEqual({ orgId: '-1', orgName: '没有可用校区' })
  localStorage.setItem('jsnum', '5')
  expect($getActiveAuthors()).toEqual([])
  endSession()
  expect($getActiveAuthors()).toBeNull()
})

test('the reduced session travels only where the session allows it', () => {
  expect($getSimpleUser()).toBe(JSON.stringify(user))
  $setUser(JSON.stringify({ ...user, simpleSign: 's' }))
  expect(JSON.parse($getSimpleUser()!)).toEqual({ userId: 7, trueName: '林静', simpleSign: 's' })
})

test('a stored path gets the session’s prefix, a web address stays', () => {
  expect(['', 'a/b.png', 'https://x/y.png'].map($fullImgUrl)).toEqual([
    '',
    'https://img.example/a/b.png',
    'https://x/y.png',
  ])
})

test.each([
  ['2.3.6', '2.3.6', 0],
  ['2.3.10', '2.3.9', 1],
  ['10.0', '9.9', 1],
  ['2.3', '2.3.0', -1],
])('version %s against %s: %i', (a, b, result) => {
  expect($checkAppVersion(a, b)).toBe(result)
})

test('money rounds as the server rounds it, and sums without binary fractions', () => {
  const values = [undefined, '', 'abc', '12.5元', 12.345, 2.675, -0.025, 1.005, 7.005, 0.285]
  expect(values.map($parseNumber)).toEqual([0, 0, 0, 12.5, 12.35, 2.68, -0.02, 1, 7.01, 0.28])
  expect([accAdd(0.1, '0.2'), accAdd('', 5), accMul(1.1, 3)]).toEqual([0.3, 5, 3.3])
})

test.each([
  ['2024-03-12 09:45:01', '刚刚'],
  ['2024-03-12 09:45:00', '15分钟前'],
  ['2024-03-11 10:01:00', '10:01'],
  ['2024-03-11 10:00:00', '星期一'],
  ['2024-03-05 10:00:00', '3/05'],
  ['2024-03-12 11:00:00', '刚刚'],
])('at 10:00 on 12 March, %s reads %s', (time, label) => {
  vi.useFakeTimers({ now: new Date(2024, 2, 12, 10, 0, 0) })
  expect($renderChatTime(time)).toBe(label)
  vi.useRealTimers()
})
