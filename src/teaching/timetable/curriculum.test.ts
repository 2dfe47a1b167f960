import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { tell, topPage } from '@/platform/pageStack'
import { openApp } from '~/tests/openApp'

const page = '/pages/curriculum/curriculum'
const range = 'uniapp/courseSchedule/findMyCourseScheduleByRange'
const holders = 'uniapp/courseSchedule/findCourseScheduleTeachers'
const sunday = dayjs().subtract(dayjs().day(), 'day')

test('the lessons of others are shown by authority, week by week, and for all again in another view', async () => {
  const app = await openApp(page, { stored: { orgId: '11,12' } })
  await app.sees('创意美术')
  // One campus, stored with its name.
  expect([localStorage.getItem('orgId'), localStorage.getItem('orgName')]).toEqual(['11', '星河湾校区'])
  await app.tap('点击选择老师')
  await app.tap('周三')
  await expect.poll(() => app.sent(holders).at(-1)).toMatchObject({ day_indexs: '3' })
  await app.tap('周三')
  await app.tap('周雨薇')
  await app.tap('关闭')
  await app.sees('只显示周雨薇')
  await app.tap('显示全部')
  await app.sees('点击选择老师')
  expect(app.sent(range).at(-1)).toMatchObject({ selectedTeacherId: '-1' })
  await app.tap('点击选择老师')
  await app.tap('周雨薇')
  await app.tap('关闭')
  await app.tap('下周')
  expect(app.sent(range).at(-1)).toEqual({
    org_ids: '11',
    searchType: '0',
    showTeacherPicker: '1',
    selectedTeacherId: '23',
    start_date: sunday.add(7, 'day').format('YYYY-M-D'),
    stop_date: sunday.add(13, 'day').format('YYYY-M-D'),
  })
  await app.tap('按月显示')
  await app.sees('本月')
  const first = dayjs().startOf('month')
  expect(app.sent(range).at(-1)).toMatchObject({
    selectedTeacherId: '-1',
    start_date: first.subtract(first.day(), 'day').format('YYYY-M-D'),
  })
  await app.sees('今天')
  await app.tap('查看助教课表')
  await app.sees('暂无上课班级')
  const today = dayjs().format('YYYY-MM-DD')
  const lesson = app.school.records.lessons.find(
    ({ startTime, orgId }) => startTime.startsWith(today) && orgId === 11,
  )!
  lesson.assistantIds = [21, 22]
  await app.tap('本月')
  await app.sees(/^林静，陈晓明\s*2人$/)
})

test('a role without the authority sees its own lessons, and holds for the whole app', async () => {
  const app = await openApp(page)
  await app.sees('点击选择老师')
  await app.tap('角色')
  await app.tap('课程顾问')
  await app.loses('点击选择老师')
  expect(localStorage.getItem('jsnum')).toBe('2')
  expect(app.sent(range).at(-1)).toMatchObject({ showTeacherPicker: '0', selectedTeacherId: '-1' })
})

test.each([
  ['curriculum', range, { start_date: '2026-11-1' }],
  ['tvlMiniCurriculum', 'tvlmini/scheduling/findCourseScheduleByRange', { start_day: '2026-11-01' }],
])('%s moves on when it was left open overnight', async (name, path, asked) => {
  // The last day of a week and of a month.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 9, 31, 20) })
  onTestFinished(() => void vi.useRealTimers())
  const app = await openApp(`/pages/curriculum/${name}`)
  await expect.poll(() => app.sent(path).length).toBeGreaterThan(0)
  vi.setSystemTime(new Date(2026, 10, 1, 8))
  void tell(topPage.value, 'show')
  // Other weeks of the month may follow at once.
  await expect.poll(() => app.sent(path)).toContainEqual(expect.objectContaining(asked))
})
