import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'
import type { CoursePackage } from './operations'
import { badgesOf, hoursOf, leftOf } from './packageView'

const page = '/pages/coursePackage/coursePackage?studentid=1001&courseid=51'

test('a package is shown by its kind and its state', () => {
  const bought = { package_type: 0, course_arrears: 0, classcount_type: 0 } as CoursePackage
  const texts = (part: Partial<CoursePackage>) => badgesOf({ ...bought, ...part }).map(({ text }) => text)
  expect(
    [{}, { package_type: 1 }, { course_arrears: 1 }, { classcount_type: 3, course_arrears: 2 }].map(texts),
  ).toEqual([['限次'], ['不限次'], ['欠'], ['导', '赠']])
  const hours = { classcount: 10, count: 2, freecount: 2, left_count: 7, refundcount: 5, conversioncount: 4 }
  expect(hoursOf({ ...bought, ...hours }).map(([, value]) => value)).toEqual([22, 5, 6, 4])
  const unlimited = (detail_status: number, validityDays: number) =>
    leftOf({ ...bought, package_type: 1, detail_status, validityDays })?.text
  expect([unlimited(1, 30), unlimited(0, 30), unlimited(1, 0), unlimited(-1, 30)]).toEqual([
    '有效期剩余：30天',
    '未生效，剩余：30天',
    undefined,
    '已结课',
  ])
})

test('lessons are cleared after a question, and stand in the history from then on', async () => {
  const app = await openApp(page)
  await app.tap('课时清零')
  // A lesson was counted since.
  app.school.records.packages.find(({ id }) => id === 3001)!.left--
  await app.tap('确定')
  await app.sees('内容已有变化，请核对后再操作。')
  for (const step of ['确定', '课时清零', '确定']) await app.tap(step)
  await app.sees('操作成功')
  await app.tap('确定')
  await app.sees('—— 暂无生效中课包 ——')
  await app.tap('历史课包')
  await app.sees('年度课包48课时')
  expect(app.shows('已清零')).toBe(true)
  expect(app.shows('修改')).toBe(false)
})

test('of a package that has begun only the end can be moved', async () => {
  const app = await openApp(page)
  await app.tap('修改')
  await app.sees('延长有效期')
  expect(app.shows('生效日期：')).toBe(false)
  await app.tap('保存')
  await app.sees('修改成功')
  const bought = app.school.records.packages.find(({ id }) => id === 3001)!
  expect(app.sent('uniapp/studentInfo/modifyValidityTime')).toEqual([
    {
      detail_id: '3001',
      effectiveTime: bought.effectiveTime.slice(0, 10),
      validityTime: bought.validityTime.slice(0, 10),
    },
  ])
})

test.each([
  [{ financeState: 0, refundInvalid: 1 }, '课包关联订单未财务复核，不能退费'],
  [{ financeState: 1, refundInvalid: 1 }, '当前课包存有未处理转课申请，不能退费'],
  [{ financeState: 1, refundInvalid: 2 }, '当前课包存有未处理退费申请，不能退费'],
])('an order at %o lets nothing be refunded', async (eduOrder, said) => {
  const app = await openApp(page, { answers: { 'uniapp/orderManage/findEduOrder': { eduOrder } } })
  await app.tap('退费')
  await app.sees(said)
})
