import { expect, test, vi } from 'vitest'
import { openPage } from '@/platform/pageStack'
import { showChoices } from '@/platform/prompts'
import { openApp } from '~/tests/openApp'
import { checkSign, forcedUpdate } from './sessionCheck'

const check = 'uniapp/index/checkSign'
const newer = {
  check: true,
  version: '2.4.0',
  updateMsg: '{oldVersion}可升级到{newVersion}',
  jumpUpdateUrl: 'https://x/',
}

test('a refused session closes every page with what lies over it, once', async () => {
  const app = await openApp(['/pages/mine/mine', '/pages/mine/mineZc'], {
    answers: { [check]: { check: false, checkMsg: '账号已停用' } },
  })
  void showChoices(['指派到跟进人'], '赵小雨')
  void checkSign()
  void checkSign()
  await app.sees('账号已停用')
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/pages/login/login'])
  expect(localStorage.getItem('UNIAPP_USER')).toBeNull()
  await app.loses('账号已停用')
  await app.loses('赵小雨')
})

test('a refusal that arrives after a new login does not end the new session', async () => {
  const app = await openApp('/pages/mine/mine', { answers: { [check]: { check: false } } })
  const release = app.school.hold(check)
  const checked = checkSign()
  localStorage.setItem('UNIAPP_USER', '{"userId":1}')
  release()
  await checked
  expect(app.stack()).toEqual(['/pages/mine/mine'])
})

test('a new version is offered once; the check that the user asks for offers it again', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const app = await openApp('/pages/mine/mine', { answers: { [check]: newer, 'appUpdate/checkApp': newer } })
  void checkSign()
  await app.sees('2.3.6可升级到2.4.0')
  await app.tap('取消')
  await app.loses('2.3.6可升级到2.4.0')
  await checkSign()
  expect(app.shows('2.3.6可升级到2.4.0')).toBe(false)
  await app.tap('关于系统')
  await app.tap('确定')
  expect(open).toHaveBeenCalledWith('https://x/', '_blank', 'noopener')
})

test('a forced update is asked for again at every check, one question at a time', async () => {
  const forced = { ...newer, forceDownload: 1, forceDownloadMsg: '请立即升级' }
  vi.spyOn(window, 'open').mockReturnValue(null)
  const app = await openApp('/pages/mine/mine', { answers: { [check]: forced } })
  for (const _ of [1, 2]) {
    void checkSign()
    void checkSign()
    await app.sees('请立即升级')
    await app.tap('确定')
    await app.loses('请立即升级')
  }
  expect(forcedUpdate.value?.text).toBe('请立即升级')
  forcedUpdate.value = null
})

const link = '/pages/autoLogin/autoLogin?p=/pages/agreement/agreement&type=1'

test.each([link, link.replace('p=/', 'p=')])(
  '%s opens the page it names, with its query',
  async (address) => {
    const app = await openApp('/pages/mine/mine')
    void openPage(`${address}&note=a%26b`)
    await app.sees('平台用户使用协议')
    expect(app.stack()).toEqual(['/pages/mine/mine', '/pages/agreement/agreement'])
    expect(app.at()).toBe('/pages/agreement/agreement?type=1&note=a%26b')
  },
)

test.each([
  { why: 'a refusal', at: link, settings: { refuse: { [check]: '校验失败' } }, told: '校验失败' },
  { why: 'no network', at: link, settings: { silent: [check] }, told: '网络异常，请稍后再试。' },
  {
    why: 'an unknown page',
    at: '/pages/autoLogin/autoLogin?p=/pages/x/x',
    settings: {},
    told: '找不到页面：/pages/x/x',
  },
  { why: 'no page at all', at: '/pages/autoLogin/autoLogin?p=', settings: {}, told: '找不到页面：' },
])('a link stays where it is on $why, and says so', async ({ at, settings, told }) => {
  const app = await openApp(at, settings)
  await app.sees('页面错误')
  expect(app.shows(told)).toBe(true)
})

test.each([
  '/pages/login/login?reLogin=1',
  '/pages/autoLogin/autoLogin?p=/pages/login/login&reLogin=1',
  '/pages/autoLogin/autoLogin?p=..%2Flogin%2Flogin%3FreLogin%3D1',
])('the link %s ends no valid session', async (address) => {
  const app = await openApp(address)
  await expect.poll(app.stack).toEqual(['/pages/index/index'])
  expect(localStorage.getItem('UNIAPP_USER')).not.toBeNull()
})

test('a link to a page that may not be entered leaves the user where he is', async () => {
  const app = await openApp('/pages/mine/mine')
  void openPage('/pages/autoLogin/autoLogin?p=/pages/login/login', undefined, true)
  await expect.poll(() => app.sent(check)).toHaveLength(1)
  await expect.poll(app.stack).toEqual(['/pages/mine/mine'])
})

test('a link without a valid session leads to the login, and nothing of the session stays beneath', async () => {
  const refused = await openApp(['/pages/mine/mine', link], { answers: { [check]: { check: false } } })
  await expect.poll(refused.stack).toEqual(['/pages/login/login'])
  expect(localStorage.getItem('UNIAPP_USER')).toBeNull()
})
