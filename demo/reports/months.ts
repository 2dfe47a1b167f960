/** Periods that are asked for by a year and a month, and how far their charts go. */
import dayjs from 'dayjs'
import type { Trend } from '../../src/reports/performance/operations'
import { ownDays, ownMonths, performanceToBoard } from '../../src/reports/periods/monthPeriods'
import type { Span } from '../finance/figures'
import { date } from '../time'
import { spanOf } from '../workbench/boards'

type Asked = Record<'tabNum' | 'year' | 'monthIndex', string>

export function spanOfMonths({ tabNum, year, monthIndex }: Asked): Span {
  const [date1, date2] = ownDays({ tabnum: ownMonths, year, month: Number(monthIndex) + 1 })
  return spanOf({ tabnum: String(performanceToBoard(Number(tabNum))), date1, date2 })
}

/** A chart of what still goes on ends today. */
export function trendOver({ tabNum, monthIndex }: Asked, { from, to }: Span): Trend {
  const today = dayjs(date())
  const goesOn = date() >= from && date() < to
  const isYear = Number(tabNum) === ownMonths && monthIndex === '-1'
  const lastDay = dayjs(from).daysInMonth()
  return {
    tabNum: isYear ? 2 : Number(tabNum),
    lastWeekY: goesOn ? today.day() || 7 : 7,
    lastDayY: goesOn ? today.date() : lastDay,
    lastMonthY: goesOn ? today.month() + 1 : 12,
    lastDay,
  }
}

/** Where a moment stands in a chart. Some operations tell days and months with their year. */
export function placeOf(moment: string, { withYear = false } = {}) {
  const [year = '', month = '', day = ''] = moment.slice(0, 10).split('-')
  return {
    weekIndex: dayjs(moment).day() || 7,
    dayIndex: Number(withYear ? year + month + day : day),
    monthIndex: Number(withYear ? year + month : month),
  }
}
