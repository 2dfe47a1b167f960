import type { Period } from '@/controls/figures/periods'
import { studentPage } from '@/customers/data'
import { operation } from '@/shell/operation'

export interface WarningQuery extends Period {
  studentName: ''
  orgIds: string
  /** Which warning. */
  pagedata: string
  /** Whose students: "follow", "market" or "teacher"; empty for the whole school. */
  userType: string
  /** 1: the user looks after the renewals of these students. */
  renew: 0 | 1
  scCourseName: string
  followName: string
  /** The user, when he is asked for by name. */
  coachmanId?: number
  /** For renewals: 1 adds those who owe lessons. */
  showArrearKs?: 0 | 1
  /** 0: by lessons that are left, 1: by days. */
  ksCheckbox?: number
  /** Fewer than so many; 0: between two bounds. */
  clickStatus?: number
  minKs?: string
  maxKs?: string
  minYxq?: string
  maxYxq?: string
  notFollowDays?: string | number
}

export const countWarned = operation<WarningQuery>()({
  path: 'tvlmini/student/studentCount',
  answer: { total: '' },
})
export const findWarned = operation<WarningQuery & { pageNo: number; pageSize: 20 }>()({
  path: 'tvlmini/student/studentPage',
  answer: studentPage,
})
