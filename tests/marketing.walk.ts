import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('a figure of the board leads to its online orders, and each to its details', async () => {
  const phone = await openPhone({ as: 'principal', past: true })
  const { tap, sees, top } = phone
  await tap('线上')
  await tap('拼团订单')
  await sees('购买人姓名')
  const order = top.getByRole('button', { name: /^购买人姓名：/ }).first()
  const buyer = (await order.innerText()).replace('购买人姓名：', '').trim()
  await order.click()
  await sees('订单信息')
  await sees(buyer)
  expect(phone.complaints).toEqual([])
})

test('a poster is made for the user, saved and sent on', async () => {
  const phone = await openPhone({ as: 'sales', at: '/pages/posters/posters' })
  const { page, tap, sees, top } = phone
  await tap('活动')
  await tap('期末作品展')
  await sees('生成二维码')
  await expect
    .poll(() => top.locator('img').evaluate((picture: HTMLImageElement) => picture.naturalWidth))
    .toBeGreaterThan(0)
  const download = page.waitForEvent('download')
  await tap('下载')
  expect((await download).suggestedFilename()).toContain('poster-3206-22')
  await sees('保存成功')

  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await tap('转发微信好友')
  await sees('已复制，可粘贴发送')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('poster-3206-22')
  expect(phone.complaints).toEqual([])
})
