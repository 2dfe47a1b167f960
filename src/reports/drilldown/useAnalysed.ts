/** The students behind a column of an analysis: those who came, or bought, so many times. */
import { periodFromToday } from '@/controls/figures/periods'
import { usePage } from '@/platform/page'
import { analysedPeople } from './operations'
import { useDrillDown } from './useDrillDown'

/** `ofStaff`: the column is that of a staff member, a month and a year. */
export function useAnalysed({ ofStaff }: { ofStaff: boolean }) {
  const { query } = usePage()
  const { pagedata: title = '', addTitle = '', type = '', coachmanId = '', followUserId = '' } = query
  const { monthIndex, year } = query
  const session = ofStaff ? ('whole' as const) : undefined
  const people = useDrillDown({
    count: (asked) => analysedPeople.count(asked, { session }),
    load: (asked) => analysedPeople.load(asked, { session }),
    period: periodFromToday(0),
    fields: () => ({ type, ...(ofStaff && { coachmanId, followUserId, monthIndex, year }) }),
  })
  return { people, title, heading: title + addTitle }
}
