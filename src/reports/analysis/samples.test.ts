import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const tabs = () => [...document.querySelectorAll('.count-tabs [role=tab]')].map((tab) => tab.textContent)

test.each([
  [undefined, ['准客户', '成交客户']],
  ['1', ['学员出勤', '学员画像', '考级赛事']],
  ['2', ['准客户', '成交客户', '学员出勤', '考级赛事']],
  ['3', []],
])('the planned analysis says that it is one, and shows role %s its sides', async (character, sides) => {
  const stored = character ? { character } : undefined
  const app = await openApp('/pages/CustomerAnalysis/CustomerAnalysis', { stored })
  await app.sees('示例数据')
  expect(tabs()).toEqual(sides)
  expect(app.shows('全部校区')).toBe(character === '2')
  expect(app.school.received).toEqual([])
})

test('its funnel of the school’s own customers asks for this week', async () => {
  const path = 'uniapp/analysis/xiaoShouLouDou'
  const analysis = [
    { key: '已邀约', value: 8 },
    { key: '已体验', value: 7 },
  ]
  const app = await openApp('/pages/analysis/analysisCustomer', { answers: { [path]: { analysis } } })
  await app.tap('准客户')
  await app.sees('已体验:7人')
  await app.sees('88%')
  expect(app.sent(path)[0]).toEqual({ tabnum: '0', orgIds: '11', date1: '', date2: '' })
})

test('its customers who have refused are counted under another word than they are shown', async () => {
  const path = 'uniapp/analysis/xiaoShouLouDou'
  const intentionalityAnalysis = [{ key: '拒绝了', value: 7 }]
  const app = await openApp('/pages/analysis/analysisCustomer', {
    answers: { [path]: { intentionalityAnalysis } },
  })
  await app.tap('准客户')
  await app.sees('已拒绝')
  await app.sees('7人')
  expect(app.shows('拒绝了')).toBe(false)
})
