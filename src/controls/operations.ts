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
  pageSize: 20
}

export const findStaffPage = operation<StaffPageFields & { searchType: number }>()({
  path: 'uniapp/intentionStudent/followUserPage',
  answer: staffPage,
})

export const findReviewerPage = operation<StaffPageFields>()({
  path: 'uniapp/intentionStudent/reviewerUserPage',
  answer: staffPage,
})

export const videoUpload: OperationSettings<{ ossPath: string }> = {
  path: 'uniapp/upload/aliyunVideo',
  answer: { ossPath: '' },
}
