import { expect, test } from 'vitest'
import { figuresAt } from '~/demo/workbench/figures'
import { openApp } from '~/tests/openApp'

const page = '/pages/statistics/statistics'
const teachers = 'tvlmini/statistics/userDetaillist'
const courses = 'tvlmini/statistics/studentCourseDetaillist'
const sellers = 'uniapp/r/findJointCountByPerson'

test('a tapped column sorts the table until something else is chosen', async () => {
  const app = await openApp(page)
  await expect.poll(() => app.sent(sellers)[0]).toMatchObject({ timenum: '1', shopid: '3111', orgIds: '11' })
  await app.tap('课消统计')
  await app.tap('销课人次')
  await app.tap('销课人次')
  app.school.switches.refuse = { [teachers]: '系统繁忙' }
  await app.tap('体验课')
  app.school.switches.refuse = {}
  await app.tap('重新加载')
  await app.tap('本月')
  await expect
    .poll(() =>
      app.sent(teachers).map(({ sortName, sortType, packageTypenum: type }) => [sortName, sortType, type]),
    )
    .toEqual([
      ['classhour', '1', '0'],
      ['peopleNum', '1', '0'],
      ['peopleNum', '0', '0'],
      ['peopleNum', '0', '2'],
      ['peopleNum', '0', '2'],
      ['classhour', '1', '2'],
    ])
})

test('totals and period are those of the rows: a refusal leaves none of the former ones', async () => {
  const app = await openApp(page, { past: true })
  await app.tap('课时统计')
  await app.tap('本月')
  await app.sees('合计')
  app.school.switches.refuse = { [courses]: '没有权限' }
  await app.tap('上月')
  await app.sees('没有权限')
  expect(app.shows('合计')).toBe(false)
})

test('trial lessons count as on the boards', async () => {
  const app = await openApp(page, { past: true })
  const month = { from: '2026-12-01', to: '2027-01-01' }
  const { 体验课核销: trials } = figuresAt(app.school.records, '11', month, ['体验课核销'])
  expect(trials).toBeGreaterThan(0)
  for (const view of ['课时统计', '课消统计', '校区统计']) {
    await app.tap(view)
    await app.tap('体验课')
    await app.tap('本月')
    const totals = () => [...document.querySelectorAll('tfoot td')].map(({ textContent }) => textContent)
    await expect.poll(totals, { message: view }).toContain(String(trials))
  }
})

test('a new order counts though finance has yet to see its money, and a drop is none', async () => {
  const app = await openApp(page)
  const { records } = app.school
  const [dropped, ...owed] = records.orders
    .filter((one) => one.content.orderOrgId === 11 && !one.drop)
    .slice(0, 3)
  const createtime = '2026-12-24 09:00:00'
  for (const order of owed) Object.assign(order, { createtime, verifyState: 1, financeState: 0 })
  const drop = { packageId: 3001, left: 1, remark: '', paymoney: 1, cardId: 0, integral: 0, giftIntegral: 0 }
  Object.assign(dropped!, { createtime, verifyState: 1, financeState: 1, drop })
  records.orders = [dropped!, ...owed]
  await app.tap('校区统计')
  await app.tap('今日')
  const cells = (row: string) => [...document.querySelectorAll(row)].map(({ textContent }) => textContent)
  await expect.poll(() => cells('tfoot td')[cells('thead th').indexOf('新增订单')]).toBe('2')
})

test('an activity is told campus by campus, and each by its salespeople', async () => {
  const app = await openApp('/pages/statistics/statistics2?id=3111&name=A%26B')
  await app.sees('A&B')
  expect(app.sent('tvlmini/statistics/findOrgCount')).toEqual([
    { id: '3111', beginDateTime: '', endDateTime: '' },
  ])
  await app.tap('明细')
  await app.sees(/（\d+人）$/)
  await app.sees('业务员')
})
