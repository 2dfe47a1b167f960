import { operation } from '@/shell/operation'

export const findOrgStaff = operation<{
  orgIds: string
  searchVal: string
  /** Which right the staff list is for. It is the finance pages' list, and the server knows no other name. */
  pagedata: '财务凭证'
  pageNo: number
  pageSize: 20
}>()({
  path: 'uniapp/userOrg/page',
  answer: { page: { data: [{ userId: 0, trueName: '' }], count: 0 } },
})
