/** What a chart shows, in the terms of its pages; `ChartView` draws it. */
import type { EChartsCoreOption } from 'echarts/core'

interface ChartSeries {
  name: string
  data: number[]
}

export interface Chart {
  kind: 'column' | 'line' | 'pie' | 'ring' | 'funnel'
  /** What the numbers are about: months, campuses, parts. */
  categories: string[]
  /** Pies, rings and funnels show the first. */
  series: ChartSeries[]
  /** Of its parts or lines, where they have a meaning of their own. */
  colors?: string[]
  /** Stands behind the numbers of the touch tip. */
  unit?: string
  /** In the middle of a ring. */
  title?: string
  subtitle?: string
  /** Between which numbers it runs; as its own fit unless said otherwise. */
  axis?: { min: number; max: number }
  /** Where not all categories fit, the last ones that have a number are in view first. */
  latestFirst?: boolean
  /** Each of the numbers stands on the chart. */
  labels?: boolean
}

const chartColors = ['#e4463b', '#3370ff', '#2ba471', '#f5a623', '#8a63d2', '#14a3b8', '#8f959e']

/** More categories than this are looked at by moving the chart sideways. */
const atOnce = 7

export function optionOf({
  kind,
  categories,
  series,
  colors = chartColors,
  unit = '',
  title,
  subtitle,
  axis,
  latestFirst,
  labels,
}: Chart): EChartsCoreOption {
  const common = {
    color: colors,
    // A line is read from one end to the other, so it stands at once.
    animation: kind !== 'line',
    animationDuration: 300,
    tooltip: {
      trigger: kind === 'column' || kind === 'line' ? 'axis' : 'item',
      confine: true,
      valueFormatter: (value: unknown) => `${String(value)}${unit}`,
    },
  }
  if (kind === 'column' || kind === 'line') {
    const isLong = categories.length > atOnce
    const known = Math.max(...series.map(({ data }) => data.length))
    const startValue = latestFirst ? Math.max(0, known - atOnce) : 0
    return {
      ...common,
      legend: { show: series.length > 1, top: 0 },
      grid: { left: 8, right: 16, top: series.length > 1 ? 36 : 16, bottom: 8, containLabel: true },
      xAxis: { type: 'category', data: categories, axisTick: { show: false } },
      yAxis: { type: 'value', ...axis, splitLine: { lineStyle: { color: '#eff0f2' } } },
      dataZoom: isLong
        ? [
            {
              type: 'inside',
              startValue,
              endValue: startValue + atOnce - 1,
              zoomLock: true,
              preventDefaultMouseMove: false,
            },
          ]
        : [],
      series: series.map((one) => ({
        ...one,
        type: kind === 'column' ? 'bar' : 'line',
        barMaxWidth: 24,
        label: { show: labels, position: 'top' },
      })),
    }
  }
  const data = categories.map((name, place) => ({ name, value: series[0]?.data[place] ?? 0 }))
  return {
    ...common,
    title: { text: title, subtext: subtitle, left: 'center', top: '42%' },
    series: [
      {
        type: kind === 'funnel' ? 'funnel' : 'pie',
        ...(kind === 'ring' ? { radius: ['40%', '56%'] } : { radius: '64%' }),
        // On a phone six letters have room beside it.
        label: {
          show: labels ?? true,
          formatter: '{b}\n{c}',
          overflow: 'break',
          fontSize: 11,
          bleedMargin: 0,
        },
        labelLine: { length: 8, length2: 6 },
        data,
      },
    ],
  }
}
