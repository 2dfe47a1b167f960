/** How a group buy stands, for the texts that tell the staff of it. */
import { operation } from '@/shell/operation'

export const findProducts = operation<object>()({
  path: 'uniapp/r/findShopList',
  session: 'whole',
  answer: { detail: [{ id: 0, name: '' }] },
})

/** One text for each kind of broadcast, in their order. */
export const findTemplates = operation<object>()({
  path: 'socket/findTemplate',
  session: 'none',
  answer: { data: [''] },
})

interface Asked {
  id: number
  /** A moment or a day. */
  starttime: string
  endtime: string
}

export const findCounts = operation<Asked>()({
  path: 'socket/findCountByActive',
  session: 'whole',
  answer: { data: { today_open: 0, today_success: 0, success: 0, time_count: 0 } },
})

export const findCampusRanks = operation<Asked & { orgid: '' }>()({
  path: 'socket/findOrgRankingByActive',
  session: 'whole',
  answer: { Rows: [{ orgName: '', opennum: 0, successnum: 0 }] },
})

export const findStaffRanks = operation<Asked & { orgid: '' }>()({
  path: 'socket/findIndividualRankingByActive',
  session: 'whole',
  answer: { Rows: [{ trueName: '', successnum: 0 }] },
})

export const findNewStudents = operation<Asked>()({
  path: 'socket/findStudentCountByActive',
  session: 'whole',
  answer: { Rows: [{ orgName: '', count: 0 }] },
})
