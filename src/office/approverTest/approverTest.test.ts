import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

test('who decides on a service is saved once each step has somebody', async () => {
  const app = await openApp('/pages/applicationAudit/applicationAudit2')
  await app.sees('已审批通过')
  await app.tap('移除林静')
  await app.tap('测试')
  await app.sees('审批人不能为空')
  await app.tap('选择校长')
  await app.tap('林静')
  await app.tap('确定')
  await app.tap('测试')
  await app.sees('保存成功')
  const [saved, ...others] = app.sent('uniapp/common/approve/save')
  expect(others).toEqual([])
  expect(JSON.parse(saved!.content!)).toMatchObject([{ approveUserId: 22 }, { approveUserId: 21 }])
})
