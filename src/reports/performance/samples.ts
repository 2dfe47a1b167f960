/** What the earlier performance page shows besides the user's own sales. Nothing here comes from a server. */
import type { Chart } from '@/controls/figures/chartOption'
import type { Honour } from './ranks'

const names = '安小米 白一帆 程果果 丁乐乐 方圆 顾星辰 何苗苗 江小鱼 孔令仪 林小夏 莫凡 宁远'.split(' ')

export const rows = names.map((name, place) => ({
  name,
  store: `${'一 二 三 四 五 六 七 八 九 十 十一 十二'.split(' ')[place]}号门店`,
  value: String(9600 - place * 620),
  place: place + 1,
}))

/** What the ranks of teachers can be narrowed to. */
export const stores = ['所有门店', ...rows.slice(0, 2).map(({ store }) => store)]

export const honours: Honour[] = rows
  .slice(0, 3)
  .map(({ name, value }) => ({ name, avatarUrl: '', value: Number(value) }))

const lineOf = (name: string, color: string, data: number[]): Chart => ({
  kind: 'line',
  categories: ['5', '10', '15', '20', '25', '30'],
  series: [{ name, data }],
  colors: [color],
  dense: true,
})
export const charts = {
  own: lineOf('我的业绩', '#c71c1c', [1200, 2600, 1800, 3900, 3200, 4600]),
  store: lineOf('门店业绩', '#0988ec', [5200, 7400, 6900, 9100, 8800, 11_200]),
  lessons: lineOf('销课月报表', '#c71c1c', [18, 26, 22, 31, 29, 35]),
}

const days = Array.from({ length: 30 }, (_, place) => place)
const wave = (least: number, height: number) =>
  days.map((day) => Math.round(least + height * (1 + Math.sin(day / 3)) + (day % 4) * 5))
const fresh = wave(20, 30)
const renewed = wave(30, 35)
export const trend: Chart = {
  kind: 'line',
  categories: days.map((day) => `3月${day + 1}`),
  series: [
    { name: '总额', data: fresh.map((amount, day) => amount + renewed[day]!) },
    { name: '新报', data: fresh },
    { name: '续费', data: renewed },
  ],
  colors: ['#d30000', '#1ecabf', '#ffaa00'],
  axis: { max: 210 },
  tip: ({ category, series, value }) => `${category}日 ${series}:${value}元`,
}
