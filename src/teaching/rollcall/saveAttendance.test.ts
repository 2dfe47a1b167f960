import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { openApp, type AppSettings } from '~/tests/openApp'

const page = '/pages/saveAttendance/saveAttendance'
const save = 'uniapp/rollcall/saveAttendance'

/** A student with ten hours of a course, and no lesson in the way whatever the time. */
async function openStudent(settings?: AppSettings) {
  const app = await openApp('/pages/mine/mine', settings)
  const { records } = app.school
  records.lessons = []
  const bought = records.packages.find(({ courseId, studentId }) => courseId === 51 && studentId === 1001)!
  Object.assign(bought, { left: 10, ended: undefined, settled: false, unlimited: false })
  return { app, records, bought }
}

test('a lesson outside the timetable takes its hours once, and shows with the customer', async () => {
  const { app, records, bought } = await openStudent()
  location.hash = '/pages/CustomerDet/CustomerDet?id=1001'
  await app.tap('课程信息')
  await app.tap('记上课')
  await app.sees('王子轩')
  await app.tap('下一步')
  for (const step of ['上课老师', '周雨薇', '确定']) await app.tap(step)
  app.school.switches.refuse = { [save]: '老师已离职' }
  await app.tap('保存')
  await app.sees('课程：创意美术，销课0.7课时，确认操作？')
  await app.tap('确定')
  await app.sees('老师已离职')
  await app.tap('确定')
  app.school.switches.refuse = {}
  await app.tap('保存')
  await app.tap('确定')
  await app.sees('操作成功')
  const hour = dayjs().hour()
  expect(app.sent(save)[1]).toEqual({
    studentId: '1001',
    courseId: '51',
    org_id: '11',
    teacher_id: '23',
    room_id: '0',
    room_name: '不指定场地',
    start_date: dayjs().format('YYYY-MM-DD'),
    start_time: `${hour}:00`,
    stop_time: `${hour + 1}:00`,
  })
  expect(bought.left).toBe(9.3)
  expect(records.lessons).toMatchObject([{ finished: true, places: [{ studentId: 1001, status: 0 }] }])
  await app.tap('确定')
  await app.sees('9.3课时')
  await app.tap('出勤记录')
  await app.sees(/周雨薇/)
})

test('nothing is recorded of a student or a course that did not come', async () => {
  const studentInfo = { org_id: 11, name: '王子轩' }
  for (const answer of [{}, { studentInfo }]) {
    const { app } = await openStudent({ answers: { 'uniapp/rollcall/findStudentCourseInfo': answer } })
    location.hash = `${page}?studentId=1001&courseId=51`
    await app.sees(/网络异常/)
    expect(app.shows('下一步')).toBe(false)
    location.hash = '/pages/mine/mine'
    await app.loses(/网络异常/)
  }
})

test('another campus takes the class and the room away, and keeps the teacher', async () => {
  const { app } = await openStudent()
  location.hash = `${page}?studentId=1001&courseId=51`
  await app.tap('下一步')
  await app.tap('选择班级')
  await app.tap('创意美术1班')
  await app.tap('确定')
  await app.tap('上课教室')
  await app.tap(/教室$/)
  await app.tap('确定')
  expect(app.shows('不指定场地')).toBe(false)
  await app.tap('选择校区')
  await app.tap('滨江校区')
  await app.tap('确定')
  await app.sees('点击选择班级')
  await app.sees('不指定场地')
  await app.tap('上课老师')
  await app.tap('确定')
  await app.sees('林静')
})

test('without a course or a student there is nothing to record', async () => {
  const { app } = await openStudent()
  location.hash = `${page}?studentId=1001`
  await app.tap('下一步')
  await app.sees('请选择课程')
  expect(app.shows('上课老师')).toBe(false)
  location.hash = `${page}?studentId=9&courseId=51`
  await app.sees('学员不存在')
  await app.tap('确定')
  await expect.poll(app.at).toContain('studentId=1001')
})
