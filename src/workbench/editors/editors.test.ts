import { expect, test } from 'vitest'
import { goBackByKey } from '@/platform/pageStack'
import { openApp } from '~/tests/openApp'

const menu = 'uniapp/index/workbenchSave'
const blocks = 'uniapp/index/indexbenchSave'

test('the chosen entries are the menu from then on, also at the next start', async () => {
  const app = await openApp('/pages/index/index', { as: 'stock' })
  await app.sees('出入库申请')
  await app.tap('全部功能')
  await app.tap('自定义功能')
  await app.tap('开启自定义功能：')
  await app.tap('确定')
  await app.sees('必须选择一个常用功能')
  await app.tap('确定')
  expect(app.sent(menu)).toEqual([])
  await app.tap('盘点')
  await app.tap('通知公告')
  await app.tap('确定')
  await app.sees('设置成功')
  await app.tap('确定')
  await app.loses('出入库申请')
  expect(app.shows('盘点')).toBe(true)
  expect(app.sent(menu)).toEqual([{ roleId: '4', text: '["通知公告","盘点"]', opened: '1' }])

  await app.tap('全部功能')
  await app.tap('自定义功能')
  await app.tap('全选')
  await app.tap('全反选')
  await app.tap('开启自定义功能：')
  await app.tap('确定')
  await app.sees('设置成功')
  expect(app.sent(menu)[1]).toMatchObject({ text: '[]', opened: '0' })
  await app.tap('确定')
  await app.sees('出入库申请')
})

test('a name that the role has lost stays in the saved menu', async () => {
  const bean = { workbenchText: '["盘点","宣传海报"]', opened: 1 }
  const app = await openApp('/pages/index/index', {
    as: 'stock',
    answers: { 'uniapp/index/workbenchGet': { bean } },
  })
  await app.tap('全部功能')
  await app.tap('自定义功能')
  await app.tap('确定')
  await app.sees('设置成功')
  expect(app.sent(menu)).toMatchObject([{ text: '["宣传海报","盘点"]' }])
})

test('home blocks hide once others are chosen; nothing can be saved before the choice is there', async () => {
  const find = 'uniapp/index/indexbenchGet'
  const app = await openApp('/pages/index/index', { as: 'stock', refuse: { [find]: '服务维护中' } })
  await app.sees('元旦放假安排')
  await app.tap('全部功能')
  await app.tap('自定义首页')
  await app.sees('服务维护中')
  expect(app.shows('确定')).toBe(false)
  app.school.switches.refuse = { [blocks]: '没有权限' }
  await app.tap('重新加载')
  await app.tap('开启自定义首页：')
  await app.tap('库存管理')
  await app.tap('确定')
  await app.sees('没有权限')
  await app.tap('确定')
  app.school.switches.refuse = {}
  await app.tap('确定')
  await app.sees('设置成功')
  expect(app.sent(blocks)[1]).toEqual({ roleId: '4', text: '["库存管理"]', opened: '1' })
  await app.tap('确定')
  await app.loses('元旦放假安排')
  expect(app.shows('自定义首页')).toBe(false)
})

test('an entry opened from the drawer leaves it there', async () => {
  const app = await openApp('/pages/index/index', { as: 'stock' })
  await app.tap('全部功能')
  await app.tap('我的申请')
  await expect.poll(app.at).toBe('/pages/cwmenuSq/cwmenuSq')
  app.back()
  await app.sees('进销存管理')
  goBackByKey()
  await app.loses('进销存管理')
})
