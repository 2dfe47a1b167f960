import { expect, test } from 'vitest'
import { h } from 'vue'
import { openControl } from '~/tests/openApp'
import { epOfOrderChoose } from './epOfOrderChoose'

test('an order with arrears is found by its number', async () => {
  let studentid = 0
  let chosen: number | undefined
  const choose = async () => (chosen = await epOfOrderChoose(studentid))
  const app = await openControl({ render: () => h('button', { onClick: choose }, '选择订单') })
  ;({ studentid } = app.school.records.orders.find(({ id }) => id === 9503)!.content)
  await app.tap('选择订单')
  await app.sees(/^欠款：\d/)
  await app.fill('请输入订单号', '没有这个号')
  await app.tap('搜索')
  await app.sees('没有找到数据')
  await app.fill('请输入订单号', 'BM95')
  await app.tap('搜索')
  await app.tap(/^BM95/)
  await app.tap('确定')
  expect(chosen).toBe(9503)
})
