import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const menu = (query: string) => `/pages/StudentMenu/StudentMenu?${query}`
const rows = () => document.querySelectorAll('.sample-customer').length

test.each([
  ['pagenum=35&pagedata=准单客户', '准单客户(50)', 15, '意向金额：¥2000'],
  ['pagenum=40&pagedata=未排课学员&tabnum=1', '未排课学员(50)', 15, '未排课'],
  ['pagenum=15&pagedata=新增名单&tabnum=0', '今日新增名单(50)', 5, '来源：名片分享'],
])('the sample list %s says that it is one', async (query, heading, count, detail) => {
  const app = await openApp(menu(query))
  await app.sees(heading)
  await app.sees('示例数据')
  await app.sees(detail)
  expect(rows()).toBe(count)
})

test('an invented customer can be opened, and nothing can be written about him', async () => {
  const app = await openApp(menu('pagenum=15&pagedata=新增名单&tabnum=0'))
  await app.tap('指派')
  await app.tap('全选')
  expect(document.querySelectorAll('.sample-customer [aria-checked=true]')).toHaveLength(5)
  await app.tap('批量指派')
  await app.fill('请输入', '安')
  await app.tap('确定')
  await app.tap('筛选')
  await app.sees('异地合作')
  await app.tap('关闭')
  await app.tap('安小米')
  await expect.poll(app.stack).toContain('/pages/CustomerDet/CustomerDet')
  await app.sees('学员详情')
  expect(app.shows('跟进记录')).toBe(false)
})

test('the comparison follows the period, and keeps its chart for days of the own', async () => {
  const app = await openApp('/pages/xsmenu/xsmenu?pagenum=3&pagedata=新访客数&tabnum=0')
  await app.sees('今日新访客数时段统计图')
  expect(document.querySelectorAll('tbody tr')).toHaveLength(11)
  await app.tap('本年')
  await app.sees('按月')
  expect(document.querySelectorAll('tbody tr')).toHaveLength(4)
  await app.tap('自定义')
  await app.sees('自定义新访客数时段统计图')
  expect(document.querySelector('.chart')).not.toBeNull()
})
