import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const path = 'uniapp/courseSchedule/findMyCourseScheduleByRange'
const rollCall = '/pages/RollcallEliminatingclass/RollcallEliminatingclass?schedule_id='

test('a lesson tells its class, its place and who came, and opens its roll call', async () => {
  const lesson = {
    id: 1,
    isMerge: 0,
    course_name: '创意美术',
    class_id: 0,
    class_name: '无班级',
    schedule_status: 1,
    room_name: '201',
    sys_org_name: '东校区',
    sch_student_count: 8,
  }
  const merged = {
    id: 2,
    isMerge: 1,
    class_id: 5,
    class_name: '集训班',
    room_name: '东校区大厅',
    sys_org_name: '东校区',
    subScheduleList: [
      { id: 21, course_name: '素描', isMerge: 1, leave_count: 3 },
      { id: 22, course_name: '书法', isMerge: 0, leave_count: 4 },
    ],
  }
  const app = await openApp('/pages/index/index', {
    as: 'teacher',
    answers: { [path]: { data: [lesson, merged] } },
  })
  await app.sees('已上课')
  const texts = ['【东校区】201', '应出勤 8', '集训班', '东校区大厅', '课程1：素描', '请假 3', '课程2：书法']
  expect(texts.filter((text) => !app.shows(text))).toEqual([])
  expect(['班级：无班级', '请假 4'].filter(app.shows)).toEqual([])
  const today = dayjs().format('YYYY-M-D')
  expect(app.sent(path)).toMatchObject([{ start_date: today, stop_date: today, selectedTeacherId: '-1' }])

  await app.tap('创意美术')
  await expect.poll(app.at).toBe(`${rollCall}1`)
  app.back()
  await app.tap('课程2：书法')
  await expect.poll(app.at).toBe(`${rollCall}22`)
})

test('a day without lessons is not a day whose lessons could not be had', async () => {
  const app = await openApp('/pages/index/index', { as: 'teacher', refuse: { [path]: '课表维护中' } })
  await app.sees('课表维护中')
  app.school.switches.answers = { [path]: {} }
  app.school.switches.refuse = {}
  await app.tap('重新加载')
  await app.sees('暂无数据')
})
