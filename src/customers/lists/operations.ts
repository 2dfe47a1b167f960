/** What the student lists ask and change. */
import { operation } from '@/shell/operation'
import type { StudentSearchFilter } from './filter'
import { studentPage } from './studentRow'

/** The schools and housing estates that customers come from. */
export const findOrigins = operation<object>()({
  path: 'uniapp/index/openStudentSearchTags',
  answer: { schools: [] as string[], communitys: [] as string[] },
})

export interface Paging {
  pageNo: number
  pageSize: 20
}

/** Customers by tab, as the totals operations tell them. */
const totals = { totals: [{ name: '', total: '' }] }
export type Totals = typeof totals

/** The counts of all, of leads and of students; an answer may come without them. */
const poolPage = { ...studentPage, total: '', total01: '0', total2: '0' }

interface PoolQuery extends StudentSearchFilter {
  orgIds: string
  inputSearchData: string
}
type PoolPageQuery = PoolQuery & Paging & { searchData: string; chnum: number }

export const countPool = operation<PoolQuery & { tab: number }>()({
  path: 'uniapp/intentionStudent/totals',
  answer: totals,
})
/** Customers whom nobody takes care of. */
export const findPublicPage = operation<PoolPageQuery>()({
  path: 'uniapp/intentionStudent/gonggongkuPage',
  answer: poolPage,
})
export const findMinePage = operation<PoolPageQuery>()({
  path: 'uniapp/intentionStudent/minePage',
  answer: poolPage,
})
/** The user's customers who are soon taken back into the pool. */
export const findRecycledPage = operation<PoolPageQuery>()({
  path: 'uniapp/intentionStudent/huishouPage',
  answer: poolPage,
})

interface ArchiveQuery extends StudentSearchFilter {
  orgIds: string
  /** What the user's role may see of the archive: codes joined by ",". */
  authorType: string
  studentName: string
}
interface Scope {
  /** Whose students: at most one of the three is set. */
  followUserId: number | ''
  mainFollowUserId: number | ''
  secondFollowUserId: number | ''
}

export const countArchive = operation<ArchiveQuery & Scope & { tab: string }>()({
  path: 'tvlmini/formalStudent/totals',
  answer: totals,
})
export const findArchivePage = operation<
  ArchiveQuery & Scope & Paging & { searchData: string; chnum: number; runOffStatus?: number }
>()({
  path: 'tvlmini/formalStudent/zaiduPage',
  answer: studentPage,
})

/** The students of one staff member; `checkMain` 1: as main owner, 0: as follower, -1: everybody. */
export const findFollowedPage = operation<
  ArchiveQuery &
    Paging & {
      searchData: string
      chnum: number
      runOffStatus: 0
      followUserId: string
      checkMain: number
    }
>()({
  path: 'tvlmini/formalStudent/followStudentPage',
  answer: { ...studentPage, isTotal: false, mainTotal: '', secondTotal: '' },
})
