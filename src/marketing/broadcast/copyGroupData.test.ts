import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const counts = 'socket/findCountByActive'

test('a broadcast is filled for the product and the kind chosen last, and follows the promised money', async () => {
  const app = await openApp('/pages/copyGroupData/copyGroupData')
  const text = () => app.valueOf('播报内容')
  await app.tap('今天校区成团')
  await app.sees('请选择商品')
  expect(app.sent(counts)).toEqual([])

  await app.tap('请选择活动')
  await app.tap('三人拼团：两节体验课')
  await expect.poll(text).toContain('累计成团')
  const release = app.school.hold('socket/findOrgRankingByActive')
  await app.tap('今天校区开团')
  await app.tap('时段个人成团')
  await expect.poll(text).toContain('个人成团，奖金池：0元')
  release()
  await app.settle()
  expect(text()).toContain('个人成团')
  expect(app.sent(counts).at(-1)).toMatchObject({ id: '3111', starttime: expect.stringMatching(/ 14:00$/) })

  // Who taps the same kind again wants its newest numbers.
  const asked = app.sent(counts).length
  await app.tap('时段个人成团')
  await expect.poll(() => app.sent(counts)).toHaveLength(asked + 1)
  await expect.poll(text).toContain('个人成团')

  await app.fill('时段奖金池', '300')
  expect(text()).toContain('奖金池：300元')
  // There is neither a share sheet here nor a clipboard.
  await app.tap('发送至微信')
  await app.tap('复制')
  await app.sees('复制失败')

  // The numbers of one product are never sent as those of another.
  app.school.switches.silent = [counts]
  app.school.switches.answers = { 'uniapp/r/findShopList': { detail: [{ id: 8, name: '另一个活动' }] } }
  await app.tap('三人拼团：两节体验课')
  await app.tap('另一个活动')
  await app.sees(/点击重试/)
  expect(text()).toBe('')
  await app.tap('发送至微信')
  await app.sees('内容尚未加载，请稍后再试')
})

test('a kind without a template takes away the numbers of the former one', async () => {
  const app = await openApp('/pages/copyGroupData/copyGroupData', {
    answers: { 'socket/findTemplate': { code: 0, data: ['开团=今日开团个'] } },
  })
  await app.tap('请选择活动')
  await app.tap('三人拼团：两节体验课')
  await expect.poll(() => app.valueOf('播报内容')).toMatch(/^开团\d+个/)
  await app.tap('今天校区成团')
  await app.sees('模板缺失')
  expect(app.valueOf('播报内容')).toBe('')
})
