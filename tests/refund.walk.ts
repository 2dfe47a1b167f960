import { expect, test } from 'vitest'
import { openPhone, type Phone } from './phone'

/** A student with one course, of which nothing is used up. */
const student = '/pages/CustomerDet/CustomerDet?id=1001'

/** As a principal, whose role the workbench has set up. */
async function openStudent() {
  const phone = await openPhone({ as: 'principal', at: '/pages/index/index' })
  await phone.sees('缴费订单')
  await phone.goTo(student)
  return phone
}

async function dropCourse({ page, top, tap, sees }: Phone, paymoney: string) {
  await tap('课程信息')
  await tap('退课')
  await sees('可退48课时')
  await top.getByPlaceholder('请输入退课金额').fill(paymoney)
  await tap('审 核 人：')
  await page.getByRole('radio', { name: '林静' }).click()
  await tap('确定')
  await tap('结算')
  await tap('确定')
  await sees('订单提交成功，后台审核中')
  await tap('返回')
}

/** Opens the newest order that waits for the user, from the list where he finds it. */
async function openWaiting(phone: Phone) {
  await phone.goTo('/pages/payOrder/list?tab=1')
  await phone.top.locator('.order-card', { hasText: '退费' }).first().click()
  await phone.sees('退课课程项目：')
}

test('a drop is refused with a reason, asked for anew, and passed: then the course is gone', async () => {
  const phone = await openStudent()
  const { page, tap, sees } = phone
  await dropCourse(phone, '6000')
  await openWaiting(phone)
  await sees('6000')
  await tap('拒绝审核')
  await page.getByRole('textbox').locator('visible=true').fill('合同约定退5000元')
  await tap('拒绝审核')
  await tap('确定')
  await sees('拒绝内容：')
  await sees('合同约定退5000元')

  await phone.goTo(student)
  await dropCourse(phone, '5000')
  await openWaiting(phone)
  await tap('通过审核')
  await tap('确定')
  await sees('审核成功')
  await tap('确定')
  await phone.goTo(student)
  await tap('课程信息')
  await sees('暂无数据')
  await tap('课时变动')
  await sees('退课操作')
  expect(phone.complaints).toEqual([])
})

test('a refund is asked for and decided on, and takes its lessons', async () => {
  const phone = await openStudent()
  const { page, top, tap, sees } = phone
  await tap('课程信息')
  await tap('查看课包')
  await sees('剩余：48课时')
  await tap('退费')
  await top.getByLabel('退课时减少').click()
  await top.getByLabel('选择校长').click()
  await page.getByText('林静').locator('visible=true').last().click()
  await tap('确定')
  const sum = await top.locator('.refund-foot b').innerText()
  await top.getByRole('button', { name: '退费', exact: true }).click()
  await tap('查看订单')
  await tap('退费审核')
  await tap('通过审核')
  await tap('退费记录')
  await sees('完成审核')
  await sees(sum.replace(/\.?0+$/, ''))
  await page.goBack()
  await sees('剩余：1课时')
  expect(phone.complaints).toEqual([])
})
