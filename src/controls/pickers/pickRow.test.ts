import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { Refusal } from '@/shell/operation'
import { openControl, scrollOn } from '~/tests/openApp'
import { pickRow, type Choice, type RowChoice } from './pickRow'

/** A page with one line that shows what was chosen. */
async function openHost<R extends Choice>(choice: RowChoice<R>) {
  const chosen = ref<R>()
  const pick = async () =>
    (chosen.value = (await pickRow({ ...choice, value: chosen.value })) ?? chosen.value)
  const app = await openControl({ render: () => h('button', { onClick: pick }, '选择') })
  return { ...app, chosen }
}

const staff = ['林静', '王芳', '王强'].map((name, place) => ({ id: place + 1, name, workNo: `T${place}` }))

test('a reviewer is kept by id over searches and openings', async () => {
  const asked: string[] = []
  const app = await openHost({
    title: '选择门店审核',
    searchUnmarks: true,
    refusedText: '暂无数据',
    find: async (text) => {
      asked.push(text)
      if (text === '坏') throw new Refusal('没有权限', 1, {})
      return { rows: staff.filter(({ name }) => name.includes(text)) }
    },
  })
  await app.tap('选择')
  await app.sees('——共3条——')
  await app.sees('选择门店审核（仅选择一项）')
  expect(asked).toEqual([''])
  await app.tap('确定')
  expect(app.chosen.value).toBeUndefined()

  await app.tap('选择')
  await app.tap('王芳')
  await app.tap('确定')
  // All that the page knows of the row comes back.
  expect(app.chosen.value).toEqual(staff[1])

  // The row that is marked now stands where the first one stood, and has lost its mark.
  await app.tap('选择')
  await app.tap('王强')
  await app.fill('请输入', '王')
  await app.tap('搜索')
  await app.sees('——共2条——')
  await app.tap('确定')
  expect(app.chosen.value).toEqual(staff[1])

  await app.tap('选择')
  await app.fill('请输入', '坏')
  await app.tap('搜索')
  await app.sees(/没有权限/)
  await app.tap('取消')
  expect(app.chosen.value).toEqual(staff[1])
})

test('without its first rows a picker may stay closed; a second tap opens no second one', async () => {
  let answer = (_found: { rows: Choice[] }) => {}
  let refuse = (_error: Error) => {}
  const app = await openHost<Choice>({
    title: '选择班级',
    refusedText: '暂无数据',
    find: () => new Promise((resolve, reject) => ([answer, refuse] = [resolve, reject])),
  })
  await app.tap('选择')
  refuse(new Refusal('', 1, {}))
  await app.sees('暂无数据')
  expect(app.shows('选择班级')).toBe(false)

  await app.tap('选择')
  const first = answer
  await app.tap('选择')
  first({ rows: staff })
  answer({ rows: staff })
  await app.sees('选择班级')
  await app.tap('取消')
  expect(app.shows('选择班级')).toBe(false)
})

test('schools come page by page', async () => {
  scrollOn()
  const pages: number[] = []
  const app = await openHost({
    title: '选择学校',
    find: async (_text, pageNo) => {
      pages.push(pageNo)
      const rows = Array.from({ length: 20 }, (_, place) => pageNo * 20 + place)
      return { rows: rows.map((id) => ({ id, name: `第${id}小学` })), more: pageNo < 2 }
    },
  })
  await app.tap('选择')
  await app.sees('——共40条——')
  expect(pages).toEqual([1, 2])
  await app.tap('第41小学')
  await app.tap('确定')
  expect(app.chosen.value?.id).toBe(41)
})

test('campuses at hand follow every letter', async () => {
  const app = await openHost({
    title: '选择校区',
    live: true,
    find: async (text) => ({ rows: staff.filter(({ name }) => name.includes(text)) }),
  })
  await app.tap('选择')
  await app.fill('请输入', '林')
  await app.loses('王芳')
  expect(app.shows('林静')).toBe(true)
})
