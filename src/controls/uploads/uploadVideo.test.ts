import { expect, test } from 'vitest'
import { openControl, type AppSettings } from '~/tests/openApp'
import UploadVideo from './uploadVideo.vue'

const path = 'uniapp/upload/aliyunVideo'

async function openUpload(settings?: AppSettings) {
  const app = await openControl(UploadVideo, { vindex: 3 }, settings)
  const choose = () => (app.placed.value as { chooseVideoBtnClick: () => void }).chooseVideoBtnClick()
  return { ...app, chooseVideo: choose }
}

/** Only its size is real: it cannot be read. */
const video = (size = 1) =>
  Object.defineProperties(new File([], 'a.mp4'), {
    size: { value: size },
    slice: { value: () => ({ arrayBuffer: () => Promise.reject(new Error('unreadable')) }) },
  })

test('one video at a time is stored, with its progress', async () => {
  const app = await openUpload()
  const release = app.school.hold(path)
  app.chooseVideo()
  await app.choose(video(500 * 1024 * 1024))
  await app.sees('上传中：50%')
  app.chooseVideo()
  expect(document.querySelector('input[type=file]')).toBeNull()
  release()
  await app.loses(/上传/)
  expect(app.sent(path)).toHaveLength(1)
  const told = app.events.map(([name]) => name).filter((name) => name !== 'msg')
  expect(told).toEqual(['showBtn', 'getOutputObject', 'showBtn'])
})

test.each([
  { why: 'a video that is too large', size: 500 * 1024 * 1024 + 1, told: '上传视频不能超过500mb' },
  { why: 'a refusal', refuse: { [path]: '存储空间不足' }, told: '存储空间不足' },
  { why: 'an answer without a path', answers: { [path]: {} }, told: '错误' },
  { why: 'no answer', silent: [path], told: '网络异常，请稍后再试。' },
])('$why is told, and another can be chosen', async ({ size, told, ...settings }) => {
  const app = await openUpload(settings)
  app.chooseVideo()
  await app.choose(video(size))
  await app.sees(told)
  expect(app.events.some(([name]) => name === 'getOutputObject')).toBe(false)
  expect(app.events.at(-1)![0]).toBe('showBtn')
})

test('a video that got no answer can be sent again, and one on its way is given up without a word', async () => {
  const app = await openUpload({ silent: [path] })
  const stored = () => app.events.filter(([name]) => name === 'getOutputObject').length
  app.chooseVideo()
  await app.choose(video())
  await app.sees('网络异常，请稍后再试。')
  app.school.switches.silent = []
  await app.tap('重新上传')
  await expect.poll(stored).toBe(1)
  const release = app.school.hold(path)
  app.chooseVideo()
  await app.choose(video())
  await app.sees('上传中：50%')
  await app.tap('取消上传')
  await app.loses('上传中：50%')
  release()
  await app.settle()
  expect(stored()).toBe(1)
  expect(app.shows('提示')).toBe(false)
})
