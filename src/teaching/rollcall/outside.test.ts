import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { openApp, type AppSettings } from '~/tests/openApp'
import { hasCome } from './pastDay'

const page = '/pages/RollcallOutside/RollcallOutside'
const consume = 'uniapp/rollcall/addAttendance'
const placeholder = '请填写本节课的授课内容,填写后将推送给本节课所有学员家长'

/** Yesterday's lesson at the library, moved some days. */
async function openOuting(days = 0, settings?: AppSettings) {
  const app = await openApp('/pages/mine/mine', { as: 'teacher', ...settings })
  const lesson = app.school.records.lessons.find(({ withoutStudents }) => withoutStudents)!
  for (const end of ['startTime', 'endTime'] as const)
    lesson[end] = dayjs(lesson[end]).add(days, 'day').format('YYYY-MM-DD HH:mm:ss')
  location.hash = `${page}?schedule_id=${lesson.id}`
  await app.sees('上课内容')
  return { app, lesson }
}

test('a lesson without students is counted once, with the pictures that it needs', async () => {
  const { app, lesson } = await openOuting()
  await app.tap('确认销课')
  await app.sees('请添加教学内容')
  await app.tap('上课内容')
  await app.fill(placeholder, '写生')
  await app.tap('添加图片')
  await app.choose(new File(['1'], '1.jpg', { type: 'image/jpeg' }))
  await app.tap('关闭')
  await app.tap('确认销课')
  await app.tap('确定')
  await app.sees('操作成功')
  expect(lesson).toMatchObject({ finished: true, content: '写生' })
  expect(lesson.pictures).toContain('teachingContent')
  await app.tap('确认销课')
  expect(app.sent(consume)).toMatchObject([{ students: '[]', teaching_content: '写生' }])
})

test('what was counted without an answer is not counted again', async () => {
  const { app, lesson } = await openOuting()
  await app.tap('上课内容')
  await app.fill(placeholder, '写生')
  await app.tap('关闭')
  app.school.switches.lost = [consume]
  await app.tap('确认销课')
  await app.tap('确定')
  await app.sees(/网络异常/)
  await app.tap('确定')
  expect(lesson.finished).toBe(true)
  await app.tap('确认销课')
  expect(app.sent(consume)).toHaveLength(1)
})

test.each([
  [2, '未到上课时间，不能销课'],
  [-1, '确认销课'],
  [-2, '前天之前的课，不能销课'],
])('a lesson moved by %i days from yesterday offers "%s"', async (days, text) => {
  const { app } = await openOuting(days)
  await app.sees(text)
})

test.each([
  ['2027-01-02', 11, 31, true],
  ['2026-12-31', 0, 1, false],
  ['2026-12-23', 11, 23, true],
  ['2026-12-23', 11, 24, false],
  ['2026-12-23', 10, 30, true],
  ['2026-12-23', -1, -1, false],
])('on %s, whether month %i and day %i have come is %o', (today, month, date, come) => {
  expect(hasCome(month, date, dayjs(today))).toBe(come)
})
