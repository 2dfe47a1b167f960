import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { openControl } from '~/tests/openApp'
import WideTable from './WideTable.vue'

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map((element) => element.textContent?.trim())

test('a statistic is sorted by its titles and ends with its totals', async () => {
  const sort = ref({ by: 'count', falling: true })
  const asked: unknown[] = []
  await openControl({
    render: () =>
      h(WideTable<{ name: string; count: number }>, {
        columns: [
          { title: '学员', text: ({ name }) => name, total: '合计' },
          { title: '总课时', text: ({ count }) => count, sort: 'total', total: 0 },
          { title: '已销', text: () => '', sort: 'count' },
        ],
        rows: [{ name: '王小明', count: 12 }],
        sort: sort.value,
        'onUpdate:sort': (wanted) => asked.push((sort.value = wanted!)),
      }),
  }).then(async ({ tap }) => {
    await tap('总课时')
    await tap('总课时')
    await tap('已销')
  })
  expect(asked).toEqual([
    { by: 'total', falling: true },
    { by: 'total', falling: false },
    { by: 'count', falling: true },
  ])
  expect(texts('tbody td')).toEqual(['王小明', '12', ''])
  expect(texts('tfoot td')).toEqual(['合计', '0', ''])
})

test('a roll call draws its own cells, and a second line for each student', async () => {
  const app = await openControl({
    setup: () => {
      const students = ref([
        { name: '王小明', present: false },
        { name: '李雷', present: false },
      ])
      return () =>
        h(
          WideTable<{ name: string; present: boolean }>,
          { columns: [{ title: '姓名', text: ({ name }) => name }, { title: '出勤' }], rows: students.value },
          {
            cell: ({ row, place }: { row: { present: boolean }; place: number }) =>
              h('button', { onClick: () => (row.present = true) }, row.present ? '✓' : `第${place + 1}位`),
            under: ({ row }: { row: { name: string } }) => `${row.name}的课包`,
          },
        )
    },
  })
  await app.tap('第2位')
  expect(texts('tbody td')).toEqual(['王小明', '第1位', '王小明的课包', '李雷', '✓', '李雷的课包'])
})
