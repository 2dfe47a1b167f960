import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('a principal logs in, turns salesman at another campus, opens a figure and comes back', async () => {
  const phone = await openPhone({ at: '/pages/login/login' })
  await phone.tap('同意')
  await phone.page.getByPlaceholder('请输入账号').fill('principal')
  await phone.page.getByPlaceholder('请输入密码').fill('123456')
  await phone.tap('勾选则表示您同意')
  await phone.tap('立即登录')
  await phone.sees('管理看板')

  await phone.tap('校长')
  await phone.tap('课程顾问')
  await phone.sees('销售看板')
  await expect.poll(() => phone.page.getByText('管理看板').count()).toBe(0)

  await phone.tap('星河湾校区')
  await phone.tap('滨江校区')
  await phone.page.getByRole('checkbox', { name: '星河湾校区' }).click()
  await phone.tap('确定')
  await phone.top.locator('.bench-head').getByText('滨江校区').waitFor()

  await phone.tap('生日学员')
  await expect.poll(() => phone.page.url()).toContain('/pages/myStudentList/myStudentList?pagedata=')
  await phone.page.goBack()
  await phone.sees('销售看板')
  await phone.settles()
  const asked = phone.school.received.filter(({ path }) => path === 'uniapp/index/myStudentBoard')
  expect(asked.at(-1)?.fields).toMatchObject({ orgIds: '12', athors: '销售看板' })
  expect(phone.complaints).toEqual([])
})
