import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { Customer } from '~/demo/customers/records'
import { openApp, type AppSettings } from '~/tests/openApp'

const save = 'uniapp/courseSchedule/saveCourseSchedule'
const quick = '/pages/QuickScheduling/QuickScheduling'
const today = dayjs().format('YYYY-MM-DD')

/** Nobody has a lesson yet, so that none is in the way whatever the time. */
async function openEmpty(page: string, settings?: AppSettings) {
  const app = await openApp(page, settings)
  app.school.records.lessons = []
  return app
}

test('a temporary lesson of a class is saved once, keeps what a refusal left, and leads to its roll call', async () => {
  const app = await openEmpty(quick, { stored: { orgId: '12,11' }, refuse: { [save]: '老师已有课' } })
  await app.sees('星河湾校区')
  await app.tap('下一步')
  await app.sees('请选择课程')
  await app.tap('创意美术')
  await app.tap('选择班级')
  await app.fill('请输入班级名称', '晚间')
  await app.tap('搜索')
  await app.loses('创意美术1班')
  await app.tap('清空搜索')
  await app.tap('创意美术1班')
  await app.tap('下一步')
  await app.sees('上课班级')
  await app.fill('上课人数', '0')
  await app.tap('保存并点名')
  await app.sees('请输入上课人数上限')
  await app.fill('上课人数', '8')
  await app.tap('保存并点名')
  await app.sees('请选择开始时间或者结束时间')
  for (const end of ['开始时间', '结束时间']) {
    await app.tap(end)
    await app.tap('确认')
  }
  await app.tap('保存并点名')
  await app.tap('确定')
  await app.sees('老师已有课')
  await app.tap('确定')
  app.school.switches.refuse = {}
  await app.tap('保存并点名')
  await app.tap('确定')
  await app.tap('立即销课')
  const [lesson] = app.school.records.lessons
  expect(lesson).toMatchObject({ classId: 61, courseId: 51, teacherId: 21, orgId: 11, capacity: 8 })
  expect(lesson!.hours).toBeGreaterThan(0)
  await expect.poll(app.at).toContain(`RollcallEliminatingclass?schedule_id=${lesson!.id}`)
  expect(app.sent(save)[1]).toMatchObject({
    class_id: '61',
    room_id: '0',
    room_name: '不指定场地',
    sys_org_id: '11',
    sys_org_name: '星河湾校区',
    start_date: today,
    capacity: '8',
    open_make_appointment: '0',
  })
})

test('another course or campus takes away what belonged to the former one', async () => {
  const app = await openEmpty(quick)
  await app.tap('创意美术')
  await app.tap('选择班级')
  await app.tap('创意美术1班')
  await app.tap('关闭')
  await app.tap('少儿篮球')
  await app.tap('下一步')
  await app.sees('上课老师')
  expect(app.shows('上课班级')).toBe(false)
  await app.tap('上一步')
  await app.tap('选择校区')
  await app.tap('滨江校区')
  await app.tap('确定')
  await app.tap('下一步')
  await app.sees('请选择课程')
})

test('a room is found by its name, and none can be chosen whatever was searched', async () => {
  const app = await openEmpty(quick)
  await app.tap('创意美术')
  await app.tap('下一步')
  await app.tap('上课教室')
  await app.sees('301教室')
  await app.fill('请输入教室名称', '10')
  await app.loses('301教室')
  await app.sees('不指定场地')
  await app.tap('101教室')
  await app.tap('确定')
  await app.sees('101教室')
})

/** Fills in a private lesson at a campus without rooms, up to its save. */
async function openPrivate() {
  const app = await openEmpty('/pages/privateQuickScheduling/privateQuickScheduling', {
    refuse: { 'uniapp/courseSchedule/findClassRoomList': '暂无教室' },
  })
  await app.sees('创意美术')
  expect(app.shows('少儿篮球')).toBe(false)
  await app.tap('创意美术')
  await app.tap('下一步')
  await app.tap('保存并点名')
  await app.sees('请选择上课教室')
  await app.tap('点击选择教室')
  await app.tap('不指定场地')
  await app.tap('确定')
  await app.tap('请选择学员')
  const { packages, customers } = app.school.records
  const [other, student] = customers.filter(
    ({ id, org_id }) => org_id === 11 && packages.some((one) => one.studentId === id && one.courseId === 51),
  ) as [Customer, Customer]
  await app.sees(other.name)
  await app.fill('请输入学员姓名', student.name)
  await app.loses(other.name)
  await app.tap(student.name)
  await app.tap('确定')
  return { app, student }
}

test('a private lesson is for one student of its course, in a room that was named', async () => {
  const { app, student } = await openPrivate()
  const hour = dayjs().hour()
  await app.tap('保存并点名')
  await app.tap('确定')
  await app.tap('关闭')
  expect(app.sent(save)).toMatchObject([
    {
      courseType: '0',
      studentId: String(student.id),
      capacity: '',
      start_time: `${hour}:00`,
      stop_time: `${hour + 1}:00`,
    },
  ])
  expect(app.school.records.lessons).toMatchObject([
    { hours: 0.67, places: [{ studentId: student.id, status: -1 }] },
  ])
})

test('a lesson whose answer was lost is not made again by a second tap', async () => {
  const { app } = await openPrivate()
  app.school.switches.lost = [save]
  const tapSave = async () => {
    await app.tap('保存并点名')
    await app.tap('确定')
  }
  await tapSave()
  await app.sees(/请先到课程表中核对/)
  await app.tap('确定')
  await tapSave()
  await app.sees(/仍要再次提交吗/)
  await app.tap('取消')
  expect(app.sent(save)).toHaveLength(1)
})
