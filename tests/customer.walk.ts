import { expect, test } from 'vitest'
import { openPhone } from './phone'

test('a salesman takes a lead, follows it up, corrects it and is back in the list', async () => {
  const phone = await openPhone({ as: 'sales', at: '/pages/index/index' })
  const { page, tap, sees, top } = phone

  await tap('新建毛名单')
  await page.getByPlaceholder('手机号').fill('13612345678')
  await page.getByPlaceholder('姓名', { exact: true }).fill('赵女士')
  await page.getByPlaceholder('请输入姓名').fill('赵小雨')
  await tap('确认保存')
  await sees('保存成功。')
  await tap('确定')

  await tap('名单库')
  await sees('公共库')
  await tap('我的')
  await tap('赵小雨')
  await sees('赵女士 13612345678')
  await sees('没有找到跟进记录')

  await tap('添加回访记录')
  await tap('电话')
  await page.getByLabel('回访记录', { exact: true }).fill('周六上午来校参观')
  await tap('提交')
  await sees('保存成功。')
  await tap('确定')
  await sees('周六上午来校参观')

  await tap('编辑')
  await tap('修改信息')
  await page.getByPlaceholder('手机号').locator('visible=true').fill('13687654321')
  await tap('确认保存')
  await sees('保存成功。')
  await tap('确定')
  await page.goBack()
  await sees('赵女士 13687654321')

  await page.goBack()
  await top.getByRole('heading', { name: '名单库' }).waitFor()
  await top.locator('.student', { hasText: '赵小雨' }).getByText('已跟进').waitFor()
  expect(phone.complaints).toEqual([])
})
