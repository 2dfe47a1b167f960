import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('a figure of the tuition leads to its vouchers, and a voucher to its order', async () => {
  const phone = await openPhone({ as: 'principal', at: '/pages/cwmenuTotal/cwmenuTotalSr?tabnum=6' })
  const { tap, top } = phone
  await top
    .getByText(/^￥\d{3,}/)
    .first()
    .waitFor()
  await tap('购买物品')
  await top.getByText('查看订单').first().click()
  await top.getByText('训练服套装').first().waitFor()
  expect(phone.complaints).toEqual([])
})

test('an expense is applied for, agreed to and then counted as spent', async () => {
  const phone = await openPhone({ as: 'principal', at: '/pages/cwmenuSq/cwmenuSq' })
  const { page, goTo, tap, sees, top } = phone

  await tap('发起申请')
  await tap('差旅报销')
  await tap('确定')
  await top.getByLabel('申请事由').fill('去总部开会的车票')
  await top.getByLabel('申请金额').fill('66.60')
  await tap('提交')
  await tap('确定')
  await sees('申请详情')

  await goTo('/pages/cwmenuSp/cwmenuSp')
  await tap('林静的报销')
  await tap('同意')
  await page.getByRole('dialog').getByText('同意', { exact: true }).click()
  await tap('确定')
  await sees('已同意')

  await goTo('/pages/cwmenuTotal/cwmenuTotalZc?tabnum=0')
  await top.getByRole('button', { name: '报销 ￥66.60' }).click()
  await sees('去总部开会的车票')
  expect(phone.complaints).toEqual([])
})
