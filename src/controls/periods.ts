import dayjs from 'dayjs'

/** A period as boards and lists send it: its code, and both custom dates whatever the code. */
export interface Period {
  tabnum: number
  date1: string
  date2: string
}

/** The tabs of most boards, with the codes of the server. */
export const boardPeriods = [
  ['昨日', -1],
  ['今日', 0],
  ['上周', 5],
  ['本周', 1],
  ['上月', 6],
  ['本月', 2],
  ['自定义', 4],
] as const

/** The tabs of lists that reach back a whole year. */
export const yearPeriods = [
  ['今日', 0],
  ['本周', 1],
  ['本月', 2],
  ['本年', 3],
  ['自定义', 4],
] as const

/** A period whose custom dates span this year. */
export const periodOf = (tabnum: number): Period => ({
  tabnum,
  date1: dayjs().format('YYYY-01-01'),
  date2: dayjs().format('YYYY-12-31'),
})

/** The period that a page was opened with: this week, unless the query says otherwise. Only "自定义" has dates of its own. */
export function periodFrom({ tabnum = '1', date1, date2 }: Partial<Record<string, string>>): Period {
  const period = periodOf(Number(tabnum))
  return period.tabnum === 4 && date1 && date2 ? { ...period, date1, date2 } : period
}
