import { expect, test } from 'vitest'
import { openOver } from '~/tests/openApp'

const route = '/pages/qvPayPage/qvPayPage?orderId=9513&amount=880&goodsName=少儿篮球&orgId=11&opType=1'
const link = 'uniapp/qvPay/checkMchInfo'

test('a payment that failed is not called paid, and another code can be had', async () => {
  const told: boolean[] = []
  const app = await openOver({ setPayStatus: (paid) => told.push(paid) }, route)
  await expect.poll(() => app.school.records.qrPayments.length).toBe(1)
  for (const { payRecords } of app.school.records.orders)
    for (const record of payRecords) if (!record.paystatus) record.paystatus = -1
  await app.sees('支付单已关闭')
  await app.tap('已支付')
  await app.sees(/^暂未收到这笔付款/)
  await app.tap('确定')
  expect(told).toEqual([])
  await app.tap('重新加载')
  await expect.poll(() => app.sent(link).length).toBe(2)
})
