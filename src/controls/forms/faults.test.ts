import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { openControl } from '~/tests/openApp'
import { useFaults, type Fault } from './faults'

const field = (label: string) =>
  h('div', { class: 'van-cell', id: label }, [h('span', { class: 'van-cell__title' }, `* ${label}：`)])

test.each<[Fault, string | undefined]>([
  ['请输入学员姓名', '学员姓名'],
  [{ text: '请选择有效期', at: ['course1', '有效期至'] }, 'course1 有效期至'],
  [{ text: '请选择下单内容', at: ['gone'] }, undefined],
  ['服务器说不', undefined],
])('%j is told at its field', async (fault, expected) => {
  const shown = vi.spyOn(Element.prototype, 'scrollIntoView')
  const app = await openControl(
    defineComponent(() => {
      const tell = useFaults()
      return () => [
        ...['姓名', '学员姓名'].map(field),
        ...[0, 1].map((place) => h('section', { 'data-field': `course${place}` }, field('有效期至'))),
        h('button', { onClick: () => tell(fault) }, '保存'),
      ]
    }),
  )
  await app.tap('保存')
  await app.sees(typeof fault === 'string' ? fault : fault.text)
  const [reached] = shown.mock.contexts as HTMLElement[]
  const card = reached?.closest('section')?.dataset.field
  expect(reached && [card, reached.id].filter(Boolean).join(' ')).toBe(expected)
  shown.mockRestore()
})
