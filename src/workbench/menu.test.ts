import { expect, test } from 'vitest'
import { pageTable } from '@/pages'
import { pageUrl } from '@/platform/pageStack'
import { groupsOf, menuNames, menuPages, openingOf } from './menu'

const place = { authors: [], userId: 7, orgId: '3,5', ordersWaiting: false }
const urlOf = (name: string, more = {}) => pageUrl(...openingOf(name, { ...place, ...more }))

test('every entry opens a page of the app', () => {
  const routes = pageTable.map(({ path }) => path)
  expect(routes).toEqual(expect.arrayContaining(menuNames.map((name) => urlOf(name).split('?')[0])))
})

test('where an entry leads may depend on the role and on what waits', () => {
  expect(urlOf('跟进学员', { authors: ['全部跟进学员'] })).toBe('/pages/orgUserPage/orgUserPage')
  // On a Monday last week's orders wait as well.
  expect(urlOf('缴费订单', { ordersWaiting: true })).toBe(
    '/pages/payOrder/list?tab=1&verifyState=0&tabnum=4&lastDays=365',
  )
  expect(urlOf('缴费订单', { ordersWaiting: undefined })).toBe('/pages/payOrder/list')
})

test('whoever has chosen his home menu finds all others among all functions', () => {
  const shown = groupsOf(menuNames).flatMap(({ names }) => names)
  // A refund begins at what the student has bought.
  expect(menuNames.filter((name) => !shown.includes(name))).toEqual(['退费'])
})

test('entries stand eight to a page, and in the groups that have some', () => {
  expect(menuPages(menuNames.slice(0, 9)).map(({ length }) => length)).toEqual([8, 1])
  expect(groupsOf(['审批', '缴费订单', '退费', '报名缴费'])).toEqual([
    { title: '营销管理', names: ['报名缴费', '缴费订单'] },
    { title: '内务管理', names: ['审批'] },
  ])
})
