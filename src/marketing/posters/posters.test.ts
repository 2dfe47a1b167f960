import { expect, test, vi } from 'vitest'
import { openApp } from '~/tests/openApp'

const card = 'uniapp/poster/mergeCard'
const route = '/pages/workerPosterDet/workerPosterDet'

test('a business card names the stored campuses, and is saved once', async () => {
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  Object.assign(URL, { createObjectURL: vi.fn(() => 'blob:card'), revokeObjectURL: vi.fn() })
  const app = await openApp(`${route}?activeOrg=13`, { stored: { orgId: '11,12' } })
  await vi.waitFor(() => expect(document.querySelector('.merged img')).not.toBeNull())
  expect(app.sent(card)).toEqual([{ orgIds: '11,12' }])
  await app.tap('下载')
  await app.sees('保存成功！')
  await app.tap('下载')
  await app.sees('已经保存到相册，可以分享了')
  expect(URL.createObjectURL).toHaveBeenCalledTimes(1)
})

test('a picture that was refused can be asked for again, and until then neither saved nor sent', async () => {
  const app = await openApp(route, { refuse: { [card]: '未设置名片模板' } })
  await app.sees('未设置名片模板')
  await app.tap('下载')
  expect(app.shows(/保存/)).toBe(false)
  app.school.switches.refuse = {}
  await app.tap('重新加载')
  await app.loses('未设置名片模板')
  expect(document.querySelector('.merged img')).not.toBeNull()
})

test('posters come small, and one whose address is signed as it is', async () => {
  const posters = ['https://pictures.test/1.png', 'https://pictures.test/2.png?Signature=x']
  const list = posters.map((poster, place) => ({ id: 1 + place, poster, urlname: `海报${place}` }))
  const app = await openApp('/pages/posters/posters', { answers: { 'uniapp/poster/list': { list } } })
  await app.sees('海报1')
  expect([...document.querySelectorAll('.posters img')].map((one) => one.getAttribute('src'))).toEqual([
    `${posters[0]}?x-oss-process=image/resize,w_200`,
    posters[1],
  ])
})

test('a late answer for another type changes nothing, and a type without posters leaves the others to choose from', async () => {
  const list = 'uniapp/poster/list'
  const answers = {
    [list]: ({ type = '' }) => ({ list: type === '3' ? [] : [{ id: 1, urlname: `海报${type}` }] }),
  }
  const app = await openApp('/pages/posters/posters', { answers })
  await app.sees('海报1')
  const releaseFirst = app.school.hold(list)
  await app.tap('节日')
  const releaseSecond = app.school.hold(list)
  await app.tap('招生')
  releaseSecond()
  await app.sees('海报1')
  releaseFirst()
  await app.settle()
  expect(app.shows('海报2')).toBe(false)
  await app.tap('活动')
  await app.sees('暂无数据')
  await app.tap('节日')
  await app.sees('海报2')
})
