import { expect, test, vi } from 'vitest'
import { openApp, type AppSettings } from '~/tests/openApp'

const save = 'uniapp/growup/saveGrowup'
const detail = 'uniapp/growup/findGrowupListDetail'
const definition = 'uniapp/form/getData'
const pictureUpload = 'uniapp/upload/upload'
const videoUpload = 'uniapp/upload/aliyunVideo'

const picture = (name: string) => new File(['x'], name, { type: 'image/png' })

/** Student 1001 has a text entry with two pictures (5001) and one with a form (5003). */
async function openEditor(growid: number | '', settings?: AppSettings, route = 'CustomerDetFile') {
  const app = await openApp(
    ['/pages/mine/mine', `/pages/CustomerDetFile/${route}?name=王子轩&id=1001&growid=${growid}`],
    settings,
  )
  const saved = () => app.sent(save).map(({ dataObj }) => JSON.parse(dataObj!))
  return { ...app, saved }
}

test('a new entry is saved once, with everything that was still being stored', async () => {
  const app = await openEditor('')
  await app.tap('保存修改')
  await app.sees('标题不能为空')
  await app.fill('标题', '课堂作品')
  await app.tap('档案类型')
  await app.tap('作品展示')
  await app.fill('内容', '画了一片海')
  const releases = [pictureUpload, videoUpload].map((path) => app.school.hold(path))
  await app.tap('添加图片')
  await app.choose(picture('1.png'), picture('2.png'))
  await app.tap('添加视频')
  await app.choose(new File(['x'], '3.mp4', { type: 'video/mp4' }))
  expect(app.shows('上传中：50%')).toBe(true)
  await app.tap('保存修改')
  await app.tap('保存修改')
  expect(app.saved()).toEqual([])
  releases.forEach((release) => release())
  await app.sees('操作成功')
  expect(app.saved()).toMatchObject([
    {
      growid: 0,
      fileTitle: '课堂作品',
      fileType: 2,
      fileTypeValue: '作品展示',
      fileContent: '画了一片海',
      studentId: '1001',
      files: [{ imageType: 1 }, { imageType: 0 }, { imageType: 0 }],
      form_id: 0,
      formList: '[]',
    },
  ])
  expect(app.saved()[0].files.map(({ image }: { image: string }) => image.slice(-5))).toEqual([
    '3.mp4',
    '1.png',
    '2.png',
  ])
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/pages/mine/mine'])
})

test('a refused upload loses neither the text nor the other media', async () => {
  const app = await openEditor(5001)
  await app.fill('内容', '改过的内容')
  app.school.switches.refuse = { [pictureUpload]: '图片过大' }
  await app.tap('添加图片')
  await app.choose(picture('1.png'))
  await app.sees('图片过大')
  await app.tap('确定')
  await app.tap('删除1')
  await app.tap('保存修改')
  await app.sees('操作成功')
  expect(app.saved()).toMatchObject([{ fileContent: '改过的内容', files: [{ imageType: 0 }] }])
})

test.each([
  { growid: 5001, route: 'CustomerDetFile' },
  { growid: 5003, route: 'CustomerDetFile' },
  { growid: 5003, route: 'CustomerDetFileModel' },
  { growid: 5003, route: 'CustomerDetFile', gone: true },
])('entry $growid saved untouched in $route is the same as before', async ({ growid, route, gone }) => {
  const app = await openEditor(growid, { refuse: gone ? { [definition]: '表单已删除' } : {} }, route)
  const stored = () => app.school.records.growthEntries.find(({ id }) => id === growid)!
  const before = structuredClone(stored())
  await app.tap('保存修改')
  await app.sees('操作成功')
  expect(stored()).toEqual(before)
})

test.each([
  { route: 'CustomerDetFile', order: ['1.mp4', '0.png', '7.mp3'] },
  { route: 'CustomerDetFileModel', order: ['0.png', '7.mp3', '1.mp4'] },
])('$route keeps every medium, also one of an unknown kind', async ({ route, order }) => {
  const Rows = ['0.png', '7.mp3', '1.mp4'].map((mediaUrl) => ({
    mediaUrl,
    mediaType: parseInt(mediaUrl),
    file_title: '旧档案',
    filetype_id: 1,
    filetype_name: '课堂表现',
    file_content: '内容',
  }))
  const app = await openEditor(5001, { answers: { [detail]: { Rows } } }, route)
  await app.tap('保存修改')
  await app.sees('操作成功')
  expect(app.saved()[0].files.map(({ image }: { image: string }) => image)).toEqual(order)
})

test('an entry that did not load cannot be saved, and can be asked for again', async () => {
  const app = await openEditor(5001, { silent: [detail] })
  await app.sees('网络异常，请稍后再试。')
  expect(app.shows('保存修改')).toBe(false)
  app.school.switches.silent = []
  await app.tap('重新加载')
  await app.sees('保存修改')
  expect(app.valueOf('标题')).toBe('第一次独立完成水彩画')
})

test('a form takes the place of the text only once it is there', async () => {
  const app = await openEditor(5001, { refuse: { [definition]: '表单已停用' } })
  await app.tap('插入表单')
  await app.tap('阶段成长记录')
  await app.sees('表单已停用')
  await app.tap('确定')
  await app.tap('保存修改')
  await app.sees('操作成功')
  expect(app.saved()).toMatchObject([{ form_id: 0, formList: '[]' }])
})

test('the answers to an inserted form are checked and saved beside the text', async () => {
  const app = await openEditor(5001)
  await app.tap('插入表单')
  await app.tap('阶段成长记录')
  await app.fill('标题', '')
  await app.tap('保存修改')
  await app.sees('本阶段目标不能为空')
  await app.fill('本阶段目标', '画一幅静物')
  await app.tap('已完成')
  await app.fill('标题', '阶段总结')
  await app.tap('保存修改')
  await app.sees('操作成功')
  const [saved] = app.saved()
  expect(saved).toMatchObject({ form_id: 304, fileContent: expect.stringContaining('湿画法') })
  expect(JSON.parse(saved.formList).map(({ value }: { value: string }) => value)).toEqual([
    '画一幅静物',
    '已完成',
    '',
    '',
    '',
  ])
})

test('an entry is shared only with its address', async () => {
  const share = vi.fn(async () => {})
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { share }))
  const app = await openEditor(5001, { silent: ['uniapp/growup/findAppInfo'] })
  await app.tap('分享')
  await app.sees('网络异常，请稍后再试。')
  expect(share).not.toHaveBeenCalled()
  app.school.switches.silent = []
  await app.tap('分享')
  await expect
    .poll(() => share.mock.calls)
    .toMatchObject([[{ title: '王子轩成长档案', url: expect.stringContaining('/growth/5001') }]])
})
