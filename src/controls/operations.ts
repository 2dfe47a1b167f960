/** What the controls ask the server for: staff, reviewers, uploads. */
import { operation, type OperationSettings } from '@/shell/operation'

export interface StaffMember {
  /** 0 stands for nobody, or for one of a picker's special rows. */
  userId: number
  trueName: string
  avatarUrl?: string
}

const staffPage = { page: { data: [{ userId: 0, trueName: '', avatarUrl: '' }], count: 0 } }

interface StaffPageFields {
  orgIds: string
  searchData: string
  pageNo: number
  pageSize: number
}

export const findStaffPage = operation<StaffPageFields & { searchType: number }>()({
  path: 'uniapp/intentionStudent/followUserPage',
  answer: staffPage,
})

/** Who may review; `resourceName` says what. */
export const findReviewerPage = operation<
  StaffPageFields & {
    resourceName?: string
    /** Only who holds this role; 0 for any. */
    roleId?: number
    /** 1: of every campus. */
    allOrg?: number
  }
>()({
  path: 'uniapp/intentionStudent/reviewerUserPage',
  flag: 'any',
  answer: staffPage,
})

/** The staff of a campus, all at once. */
export const findCampusStaff = operation<{
  search: string
  page: 1
  pageSize: 999
  org_id: number
  useCardStatus: -1
  /** 1: for a class, whose teachers may come from anywhere. */
  is_checkteacherWithoutOrgLimit?: 0 | 1
}>()({
  path: 'uniapp/orderManage/findSysUserPage',
  session: 'whole',
  flag: 'errcode',
  emptyWhenRefused: true,
  answer: { data: [{ userId: 0, trueName: '' }] },
})

export const videoUpload: OperationSettings<{ ossPath: string }> = {
  path: 'uniapp/upload/aliyunVideo',
  answer: { ossPath: '' },
}

/** For short videos, which the server keeps as they are. */
export const shortVideoUpload: OperationSettings<{ fileUrl: string }> = {
  path: 'uniapp/upload/uploadVideo',
  flag: 'any',
  answer: { fileUrl: '' },
}
