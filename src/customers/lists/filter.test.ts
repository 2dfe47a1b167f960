import { expect, test } from 'vitest'
import type { Component } from 'vue'
import { openControl } from '~/tests/openApp'
import { filterOf, noWishes, type StudentSearchFilter } from './filter'
import MyStudentSearchExpand from './myStudentSearchExpand.vue'
import RecordSearchExpand from './recordSearchExpand.vue'

async function openDrawer(props: object = {}, drawer: Component = MyStudentSearchExpand) {
  const app = await openControl(drawer, { opened: true, ...props })
  await app.sees('重置')
  return {
    ...app,
    /** Taps a button and gives the filter that was handed over. */
    async hand(button: '确定' | '重置') {
      await app.tap(button)
      return app.events.filter(([name]) => name === 'filter').at(-1)![1] as StudentSearchFilter
    },
  }
}

test('a drawer that was left alone asks for nothing', async () => {
  const drawer = await openDrawer()
  const filter = await drawer.hand('确定')
  expect(filter).toEqual(filterOf(noWishes(), false))
  expect(filter).toMatchObject({
    courseSettled: -2,
    cqSort: 1,
    studyStatus: '',
    studentType: '',
    tagName: '',
  })
  const absent = ['followStage', 'sex', 'telSource', 'intentionality', 'studentName']
  expect(absent.filter((name) => name in filter)).toEqual([])
  expect(drawer.events.at(-1)![0]).toBe('close')
})

test.each([
  {
    props: { pagedata: '未排课学员' },
    shows: ['状态', '学员类型', '手机号'],
    hides: ['上课老师', '学员姓名', '年龄段（区间年龄全部填写才生效）'],
    hands: { studentType: '2', courseSettled: 0, studyStatus: '1' },
  },
  {
    props: { pagedata: '应出勤人次', cqTeacherNameProp: '周雨薇', studentnameprop: 1 },
    shows: ['上课老师', '学员姓名'],
    hides: ['状态', '在读'],
    hands: { studentType: '2', studyStatus: '1,2', cqTeacherName: '周雨薇', studentName: '' },
  },
  {
    props: { pagedata: '学员档案', includesEx: ['ages'], telprop: 0 },
    shows: ['未结课', '年龄段（区间年龄全部填写才生效）'],
    hides: ['在读', '主要负责人（输入全称）', '跟进人（输入全称）', '手机号'],
    hands: { studyStatus: '' },
  },
  {
    props: { pagedata: '新增毛名单', ignoreProp: ['studentType'], renewName: '林静' },
    shows: ['跟进人（输入全称）'],
    hides: ['主要负责人（输入全称）', '学员类型'],
    hands: { studentType: '0', renewName: '林静' },
  },
  {
    props: { followNameProp: '陈晓明' },
    shows: ['客户标签'],
    hides: ['主要负责人（输入全称）', '跟进人（输入全称）'],
    hands: { followName: '' },
  },
])('$props starts the drawer', async ({ props, shows, hides, hands }) => {
  const drawer = await openDrawer(props)
  expect(shows.filter((text) => !drawer.shows(text))).toEqual([])
  expect(hides.filter(drawer.shows)).toEqual([])
  expect(await drawer.hand('确定')).toMatchObject(hands)
})

test('choices go out in their order, are taken back by a second tap and emptied by a reset', async () => {
  const drawer = await openDrawer({ pagedata: '出勤学员', coachmanNameProp: '周雨薇' })
  for (const choice of [
    '女',
    '男',
    '已体验',
    '已联系',
    '手动录入',
    '手动录入',
    '退课',
    '升序',
    '升序',
    '休学',
  ])
    await drawer.tap(choice)
  await drawer.fill('剩余课时起', '0')
  const filter = await drawer.hand('确定')
  expect(filter).toMatchObject({
    sex: '["1","2"]',
    followStage: '["已体验","已联系"]',
    courseSettled: 2,
    cqSort: 2,
    studyStatus: '2',
    minClassHour: '0',
    coachmanName: '周雨薇',
  })
  expect('telSource' in filter).toBe(false)
  expect(await drawer.hand('重置')).toEqual({})
  expect(await drawer.hand('确定')).toEqual(filterOf(noWishes(), false))
})

test('a tap on a known school fills it in; a dismissed calendar empties the day', async () => {
  const drawer = await openDrawer({ includesEx: ['expireTime'] })
  await drawer.tap('星河小学')
  await drawer.tap('到期时间起')
  await drawer.tap('确认')
  expect(await drawer.hand('确定')).toMatchObject({
    schoolName: '星河小学',
    minExpireTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) as string,
  })
  await drawer.tap('到期时间起')
  await drawer.tap('取消')
  expect(await drawer.hand('确定')).toMatchObject({ minExpireTime: '' })
})

test('follow-up records are filtered by a drawer of their own', async () => {
  const drawer = await openDrawer({ coachmanNameProp: '周雨薇' }, RecordSearchExpand)
  for (const choice of ['电话', '微信', '已邀约']) await drawer.tap(choice)
  await drawer.fill('跟进人', '陈晓明')
  expect(await drawer.hand('确定')).toMatchObject({
    communication: '["电话","微信"]',
    customerFollowStage: '["已邀约"]',
    followName: '陈晓明',
    coachmanName: '周雨薇',
    courseSettled: '',
  })
  await drawer.hand('重置')
  const filter = await drawer.hand('确定')
  expect(filter).toMatchObject({ coachmanName: '', studentName: '' })
  expect('communication' in filter || 'customerFollowStage' in filter).toBe(false)
})
