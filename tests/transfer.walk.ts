import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('what is left of a course pays for another, and the cashier takes the rest', async () => {
  const phone = await openPhone({ as: 'principal', at: '/pages/CustomerDet/CustomerDet?id=1011' })
  const { page, tap, sees, top } = phone

  await tap('课程信息')
  await top.getByRole('button', { name: '转课' }).first().click()
  await sees('转出金额合计')
  const amount = top.getByLabel('转出金额', { exact: true })
  await amount.fill('1000.00')
  const isWhole = await amount.evaluate(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth)
  expect(isWhole, 'the typed amount can be read').toBe(true)
  await tap('添加购买项目')
  await tap('添加课包')
  await page.getByPlaceholder('请输入课程名称').fill('美术')
  await tap('搜索')
  await page.getByText('趣味编程').waitFor({ state: 'detached' })
  await page
    .getByRole('checkbox', { name: /年度课包48课时/ })
    .last()
    .click()
  await tap('确定')
  await tap('有效期至')
  await tap('确认')
  await tap('点击选择门店审核人')
  await page.getByRole('radio', { name: '林静' }).click()
  await tap('确定')
  await sees('￥6680')
  await tap('确认转课')
  await tap('确定')

  await sees('转课冲减')
  await tap('支付宝/微信/现金收款')
  await tap('结算')
  await tap('确认收款')
  await sees('收款成功')
  await tap('确定')
  await top.getByText('(转课)').first().waitFor()
  expect(phone.complaints).toEqual([])
})
