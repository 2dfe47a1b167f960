import { expect, test } from 'vitest'
import { openApp, openOver } from '~/tests/openApp'
import type { NextTime } from '../record/nextTime'
import { newVisit, openVisit, visitFields } from './visit'

const page = '/pages/addvisitrecord/addvisitrecord'
const save = 'uniapp/studentFollow/add'
const stored = {
  communication: '微信',
  followStage: '已邀约',
  visitRecordMsg: '第一行\n第二行',
  visitRecordImgs: '["a.png","b.png"]',
  nextFollow: 1,
  nextFollowTime: '2027-03-05 10:30:00',
}

test('a record that is opened and saved untouched stays as it was', () => {
  expect(visitFields(openVisit(stored))).toEqual({ ...stored, visitRecordImgs: ['a.png', 'b.png'] })
  const empty = { ...stored, nextFollow: 0, nextFollowTime: '', visitRecordImgs: '' }
  expect(visitFields(openVisit(empty))).toMatchObject({ nextFollow: 0, visitRecordImgs: [] })
  expect(() => openVisit({ ...stored, visitRecordImgs: '["a.pn' })).toThrow('图片内容无法读取')
})

test('what was not chosen is left out', () => {
  expect(visitFields(newVisit())).toEqual({ visitRecordMsg: '', nextFollow: 2, visitRecordImgs: [] })
  const next = { mode: 1, date: '2027-03-05', time: '00:00' } as const
  const sentTime = (change: Partial<NextTime>) =>
    visitFields({ ...newVisit(), next: { ...next, ...change } }).nextFollowTime
  expect(sentTime({})).toBe('2027-03-05 00:00:00')
  expect(sentTime({ mode: 2 })).toBeUndefined()
  expect(sentTime({ date: '' })).toBeUndefined()
})

test('a saved visit stands in the record, and the page beneath loads its list again', async () => {
  const told: string[] = []
  const offers = {
    resetFollowPageOpt: () => told.push('reset'),
    followPage: () => told.push('load'),
  }
  const app = await openOver(offers, `${page}?studentId=1002`)
  await app.tap('电话')
  await app.tap('已邀约')
  await app.tap('选择时间')
  await app.tap('提交')
  await app.sees('请填写回访记录')
  await app.tap('确定')
  await app.loses('请填写回访记录')
  await app.fill('回访记录', '周六来体验')
  await app.tap('时间待定')
  await app.tap('添加图片')
  await app.choose(new File(['x'], 'one.png', { type: 'image/png' }))
  await app.tap('提交')
  await app.sees('保存成功。')
  expect(told).toEqual(['reset', 'load'])
  expect(app.shows('提交成功')).toBe(true)
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/beneath'])
  const [visit] = app.school.records.followUps
  expect(visit).toMatchObject({
    studentId: 1002,
    communication: '电话',
    visitRecordMsg: '周六来体验',
    nextFollow: 2,
  })
  expect(visit!.visitRecordImgs).toContain('one.png')
})

test('a record that did not load cannot be edited until it is there', async () => {
  const refuse = { 'uniapp/studentFollow/openAdd': '服务暂停' }
  const app = await openApp(['/pages/mine/mine', `${page}?studentId=1002&id=11021`], { refuse })
  await app.sees('服务暂停')
  expect(app.shows('提交')).toBe(false)
  app.school.switches = {}
  await app.tap('重新加载')
  await app.sees('沟通方式')
  const before = { ...app.school.records.followUps.find(({ id }) => id === 11021)! }
  expect(app.valueOf('回访记录')).toBe(before.visitRecordMsg)
  await app.fill('回访记录', '改了')
  await app.tap('提交')
  await app.sees('保存成功。')
  expect(app.school.records.followUps.find(({ id }) => id === 11021)).toEqual({
    ...before,
    visitRecordMsg: '改了',
  })
  expect(app.sent(save)).toHaveLength(1)
})
