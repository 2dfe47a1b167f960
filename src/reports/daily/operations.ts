import { operation } from '@/shell/operation'

/** Whoever was sent the link: the report asks without a session. */
export interface Reader {
  dbKey: string
  userId: string
}

export const findReport = operation<
  Reader & {
    /** The day; today when it is empty. */
    date: string
    /** 1: the ranks and the campuses are wanted too. */
    first: 0 | 1
    /** "0" for all campuses. */
    orgIds: string
  }
>()({
  path: 'headMaster/daily/total',
  session: 'none',
  answer: {
    dateStr: '',
    /** Of each campus a JSON text with figures by name. */
    totals: [''],
    yesterdayTotals: [''],
    /** The figures that the reader keeps an eye on. */
    boards: [''],
    /** Of each campus a JSON text with the payments of the month, day by day. */
    chat: [''],
    beginDateStr: '',
    endDateStr: '',
    /** JSON texts of lists. */
    rankOfOrg: '',
    rankOfSale: '',
    rankOfTeacher: '',
    orgs: [{ orgId: 0, orgName: '' }],
  },
})
export type Report = Awaited<ReturnType<typeof findReport>>

export const saveKeyFigures = operation<Reader & { options: string[] }>()({
  path: 'headMaster/daily/addMyBoard',
  session: 'none',
  flag: 'any',
  answer: {},
})
