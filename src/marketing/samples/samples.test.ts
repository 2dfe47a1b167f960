import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

test('a comment keeps what was typed when pictures are added, and when its panel is closed', async () => {
  const app = await openApp('/pages/articlecontent/articlecontent?titlename=标题')
  await app.tap('写评论..')
  await app.fill('请输入..', '很好')
  await app.tap('表情')
  await app.tap('[红心]')
  await app.tap('取消')
  await app.tap('写评论..')
  expect(app.valueOf('请输入..')).toBe('很好[红心]')
})

test('a class of readers is ticked exactly when all its members are', async () => {
  const app = await openApp('/pages/Publish/Publish')
  await app.tap('公开权限')
  await app.tap('部分可见')
  const ticked = () => document.querySelectorAll('[role=checkbox][aria-checked=true]').length
  const room = '选择星河湾教学组'
  await app.tap(/王老师/)
  expect(ticked()).toBe(1)
  await app.tap(room)
  expect(ticked()).toBeGreaterThan(4)
  await app.tap(room)
  expect(ticked()).toBe(1)
})
