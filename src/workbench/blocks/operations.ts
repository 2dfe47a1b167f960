import { studentRow, type StudentSearchFilter } from '@/customers/data'
import { maybe, operation } from '@/shell/operation'

/** The customers who brought in the most others. */
export const findTopReferrers = operation<{ orgIds: string }>()({
  path: 'uniapp/suonaStudent/listByTop3',
  answer: { list: [{ id: 0, name: '', avatarUrl: '', orgName: '', introducerSum: 0 }] },
})

interface FollowedQuery extends StudentSearchFilter {
  orgId: string
  tab2num: number
  /** How the rows are sorted; what a code means depends on the tab. */
  chnum: number
  /** 0 all, 1 the user is their main owner, 2 the user follows them. */
  followSelected: number
  searchInput: string
  pageNo: number
  pageSize: 10
}

export const findFollowedStudents = operation<FollowedQuery>()({
  path: 'uniapp/index/myFormalStudentList',
  answer: {
    page: { page: maybe(0), data: [studentRow], count: 0 },
    count0: maybe(0),
    count1: maybe(0),
    count2: maybe(0),
    count3: maybe(0),
    count4: maybe(0),
  },
})
