import { expect, test } from 'vitest'
import { openPhone } from './phone'

const eventually = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 })

test('a salesman looks where he stands, and opens the orders that brought him there', async () => {
  const { page, tap, sees, top, complaints } = await openPhone({ as: 'sales', past: true })
  await tap('绩效')
  await tap('上月')
  await sees('— 销售排行榜 —')
  const figure = top.locator('.summary b')
  await eventually(() => figure.innerText()).toMatch(/^\d+\.\d\d$/)
  const rank = Number(await top.locator('.tiles b').last().innerText())
  await eventually(() => top.locator('.rank tbody tr').count()).toBeGreaterThanOrEqual(rank)
  expect(
    await top
      .locator('.rank tbody tr')
      .nth(rank - 1)
      .innerText(),
  ).toContain('陈晓明')
  const sold = Number(await figure.innerText())

  await tap('我的提成')
  await sees('个人销售业绩')
  const rows = top.locator('.paged-row')
  await rows.first().waitFor()
  const amounts = (await rows.allInnerTexts()).map((text) => Number(/金额：([\d.]+)/.exec(text)![1]))
  expect(amounts.reduce((sum, amount) => sum + amount)).toBe(sold)

  const [, number] = /订单号：(\w+)/.exec(await rows.first().innerText())!
  await rows.first().click()
  await page.locator('.page[data-route="/pages/payOrder/detail"]').waitFor()
  await sees(number!)
  expect(complaints).toEqual([])
})

test('a principal taps a column of a chart and finds just the students that it counts', async () => {
  const { page, tap, sees, top, settles, complaints } = await openPhone({ as: 'principal', past: true })
  await tap('分析')
  await tap('学员画像')
  await tap('年报')
  await settles()
  const chart = top.getByRole('img', { name: '流失学员' })
  await eventually(async () => {
    await top.locator('.frame-body').evaluate((body) => body.scrollBy(0, 500))
    return chart.count()
  }).toBe(1)
  await chart.scrollIntoViewIfNeeded()
  await chart.locator('canvas').waitFor()
  const { width, height } = (await chart.boundingBox())!
  // The first column is the largest, and its neighbour another one.
  for (const place of [0.27, 0.43]) {
    const column = { x: width * place, y: height * 0.84 }
    await chart.hover({ position: column })
    const [, label, count] = /(\S+): (\d+)人/.exec(await chart.innerText())!
    await chart.click({ position: column })

    await page.locator('.page[data-route="/pages/hmStudentList/hmStudentList"]').waitFor()
    await sees(`客户标签：${label}`)
    const rows = top.locator('.paged-row')
    await eventually(() => rows.count()).toBe(Number(count))
    await page.goBack()
    await sees('学员画像分析')
  }
  expect(complaints).toEqual([])
})
