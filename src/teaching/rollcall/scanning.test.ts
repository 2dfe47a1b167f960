import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openApp } from '~/tests/openApp'

const consume = 'uniapp/rollcall/addAttendanceByScanning'
const scan = vi.hoisted(() => ({ code: '' }))
vi.mock('@/platform/camera', () => ({ showCamera: async () => {} }))
vi.mock('@/platform/scan', () => ({ scanCode: async () => scan.code }))

/** Two students of the lesson at 09:00 have been scanned. */
async function openScanned() {
  vi.useFakeTimers({ toFake: ['Date'], now: dayjs().hour(17).minute(0).toDate() })
  onTestFinished(() => void vi.useRealTimers())
  const app = await openApp('/pages/ScanEliminatingclass/ScanEliminatingclass', { as: 'teacher' })
  const { lessons, customers, packages } = app.school.records
  const lesson = lessons.find(({ id }) => id === 7141)!
  lesson.content = '水彩'
  await app.tap('选择课时')
  await app.tap('09:00 - 10:30 创意美术')
  await app.sees('水彩')
  const students = lesson.places.slice(0, 2).map(({ studentId }) => studentId)
  for (const id of students) {
    scan.code = `student:${id}`
    await app.tap('点击扫码')
    await app.sees(customers.find((one) => one.id === id)!.name)
  }
  const left = () =>
    students.map((id) => packages.find((one) => one.studentId === id && one.courseId === 51)!.left)
  const [name] = students.map((id) => customers.find((one) => one.id === id)!.name)
  return { app, left, name: name! }
}

test('scanned students stay with their lesson, and its alone', async () => {
  const { app, name } = await openScanned()
  await app.tap('选择课时')
  await app.tap('09:00 - 10:30 创意美术')
  await app.settle()
  expect(app.shows(name)).toBe(true)
  await app.tap('选择课时')
  await app.tap('16:30 - 18:00 少儿篮球')
  await app.loses(name)
})

test('a lost answer takes nothing twice, and leaves nobody to count again', async () => {
  const { app, left, name } = await openScanned()
  const before = left()
  await app.tap(`${name}课时减少`)
  app.school.switches.lost = [consume]
  await app.tap('一键销课')
  await app.tap('确定')
  await app.sees(/网络异常/)
  await app.tap('确定')
  await app.loses(name)
  await app.tap('一键销课')
  await app.sees('请选择销课学员')
  expect(app.sent(consume)).toHaveLength(1)
  expect(left()).toEqual([before[0]! - 0.9, before[1]! - 1])
})
