import { expect, test } from 'vitest'
import { optionOf, type Chart } from './chartOption'

const chart: Chart = {
  kind: 'column',
  categories: ['1月', '2月', '3月', '4月', '5月'],
  series: [{ name: '业绩', data: ['12.50', null, { value: '40', color: '#123' }, ''] }],
}

test('numbers come as servers send them, and a missing one leaves a gap', () => {
  const { series } = optionOf(chart) as { series: { data: unknown[] }[] }
  expect(series[0]!.data).toEqual([
    { value: 12.5 },
    { value: null },
    { value: 40, itemStyle: { color: '#123' } },
    { value: null },
  ])
})

test('a value above the given axis is not cut off', () => {
  const { yAxis } = optionOf({ ...chart, axis: { max: 30 } }) as { yAxis: object }
  expect(yAxis).toMatchObject({ min: 0, max: 40 })
})

test('a touch tip shows names as text, never as markup', () => {
  const tip = () => '<img src=x onerror=alert(1)>：3人'
  const { tooltip } = optionOf({ ...chart, tip }) as {
    tooltip: { formatter: (touched: object) => HTMLElement }
  }
  const shown = tooltip.formatter({ dataIndex: 0, seriesIndex: 0 })
  expect(shown.textContent).toBe('<img src=x onerror=alert(1)>：3人')
  expect(shown.children).toHaveLength(0)
})

test('a touch tells of every line at its place', () => {
  const lines = ['新报', '续费'].map((name, place) => ({ name, data: [place + 1] }))
  const tip = ({ series, value }: { series?: string; value: number }) => `${series}:${value}元`
  const { tooltip } = optionOf({ ...chart, kind: 'line', series: lines, tip }) as {
    tooltip: { trigger: string; formatter: (touched: object[]) => HTMLElement }
  }
  expect(tooltip.trigger).toBe('axis')
  const touched = [0, 1].map((seriesIndex) => ({ dataIndex: 0, seriesIndex }))
  expect(tooltip.formatter(touched).textContent).toBe('新报:1元\n续费:2元')
})
