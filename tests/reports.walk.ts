import { expect, test } from 'vitest'
import { openSchool } from '../demo'
import { openPhone } from './phone'

const eventually = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 })

test('the owner reads his day, looks who stands behind a figure, opens one of them and finds all as he left it', async () => {
  const at = '?p=/pages/hmDaily/index&dbKey=xinghe&userId=21'
  const { page, tap, sees, top, settles, complaints } = await openPhone({ as: 'principal', past: true, at })
  const body = top.locator('.frame-body')
  const scrolled = () => body.evaluate(({ scrollTop }) => scrollTop)

  await sees('本月业绩走势')
  await tap('全部校区')
  for (const campus of ['星河湾校区', '滨江校区'])
    await page.getByRole('dialog').getByRole('checkbox', { name: campus }).click()
  await tap('确定')
  await sees('多个校区')
  const figure = top.getByRole('button', { name: '续费学员' })
  await figure.scrollIntoViewIfNeeded()
  await settles()
  const left = await scrolled()
  const count = parseInt(await figure.innerText())
  expect(count).toBeGreaterThan(0)
  await figure.click()

  await sees(`（${count})`)
  const rows = top.locator('.paged-row')
  await eventually(() => rows.count()).toBe(count)
  const name = await rows.first().getByRole('heading').locator('span').innerText()
  await rows.first().getByRole('heading').click()
  await page.locator('.page[data-route="/pages/CustomerDet/CustomerDet"]').waitFor()
  await sees(name)

  await page.goBack()
  await eventually(() => rows.count()).toBe(count)
  await page.goBack()
  await sees('本月业绩走势')
  await sees('多个校区')
  expect(await scrolled()).toBe(left)
  expect(complaints).toEqual([])
})

test('the statistics of teachers and campuses show amounts in millions whole, also on a small phone', async () => {
  const school = openSchool({ past: true })
  const { campuses, orders, packages } = school.records
  campuses[0]!.orgName = '星河湾奥体中心旗舰校区'
  for (const record of orders.flatMap(({ payRecords }) => payRecords)) record.paymoney *= 321.17
  for (const bought of packages) bought.price *= 321.17
  const phone = await openPhone({ as: 'principal', at: '/pages/statistics/statistics', school })
  await phone.page.setViewportSize({ width: 360, height: 740 })
  for (const view of ['课消统计', '校区统计']) {
    await phone.tap(view)
    await phone.tap('本月')
    await phone.settles()
    const table = phone.top.locator('.wide-table')
    await table
      .getByText(/￥\d{7}/)
      .first()
      .waitFor()
    expect(await table.evaluate((one) => one.scrollWidth - one.clientWidth), view).toBe(0)
  }
})
