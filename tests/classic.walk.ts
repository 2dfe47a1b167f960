import { expect, test } from 'vitest'
import { addPayment, addPrepayment } from '../demo/orders/orders'
import { openPhone, type Phone } from './phone'

async function pick({ page, tap, top }: Phone, field: string, row: string) {
  await top.getByText(field, { exact: true }).last().click()
  await page.getByRole('dialog').getByText(row).first().click()
  await tap('确定')
}

async function takeMoney({ page, tap }: Phone) {
  await tap('收款账户')
  await page.getByText('基本户').last().click()
  for (const field of ['收费日期', '收费时间']) {
    await tap(field)
    await tap('确认')
  }
}

test('a classic order with card and deposit is topped up later, and stands in the list as paid', async () => {
  const phone = await openPhone({ as: 'sales', at: '/pages/enrollOrder/enrollOrder' })
  const { page, tap, sees, top, goTo, school } = phone
  const { records } = school
  const user = records.staff.find(({ userId }) => userId === 22)!
  const deposit = { studentId: 1001, amount: 1000, reviewerId: 0, remark: '' }
  addPayment(records, addPrepayment(records, deposit, user), { paymoney: 1000 })

  await goTo('/pages/registrationFree/registrationFree?studentId=1001')
  await tap('下一步')
  await tap('新增报名收费项目')
  await pick(phone, '课程名称', '创意美术')
  await pick(phone, '购买课包', '年度课包48课时')
  await pick(phone, '学管师', '周雨薇')
  await pick(phone, 'VIP卡支付', '金卡会员')
  await pick(phone, '该学员有支付定金，请选择定金单冲减', '订单号')
  // 95 % of 7680, less 190 points and 1000.
  await sees('￥6106')
  await top.getByLabel('实收款').fill('6000')
  await tap('请核实信息，再提交付款')
  await takeMoney(phone)
  await tap('确认提交')
  await sees('保存成功!')
  await tap('确定')
  await top.getByText('王子轩').first().waitFor()

  await goTo('/pages/registrationFree/registrationBJQK')
  await pick(phone, '选择学员', '王子轩')
  await sees('13910000000')
  await pick(phone, '选择订单', '欠款：106')
  await top.getByLabel('补交金额').fill('106')
  await tap('提交订单')
  await sees('保存成功。')
  await tap('确定')

  await goTo('/pages/payOrder/list')
  await top.getByText('¥7106').first().waitFor()
  await top.getByText('收款：¥6106预存款冲减：¥1000').waitFor()
  await page.goBack()
  expect(phone.complaints).toEqual([])
})
