import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('an unpaid order is paid by QR code, and stands in the list as paid', async () => {
  const phone = await openPhone({
    as: 'sales',
    at: '/pages/payOrder/list?tabnum=4&date1=2020-01-01&date2=2099-12-31',
  })
  const { page, tap, sees, top } = phone

  await top.getByText('待付款').first().click()
  await sees('待付金额：￥880')
  await tap('去收款')
  await tap('收款码收款')
  await tap('结算')
  await tap('确认收款')

  await sees('请向客户展示收款码')
  await top.getByAltText('收款码').waitFor()
  await page.getByText('订单已完成支付').waitFor({ timeout: 20_000 })
  await tap('确定')

  await sees('已支付全款：￥880')
  await page.goBack()
  await top.getByText('已完成支付').first().waitFor()
  expect(phone.complaints).toEqual([])
})
