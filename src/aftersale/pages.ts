import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/refund/refund', title: '退费' },
  { path: '/pages/orderReview/orderReview', title: 'orderReview' },
  { path: '/pages/orderReviewDj/orderReviewDj', title: 'orderReviewDj' },
  { path: '/pages/orderReview/orderReviewTuiFei', title: 'orderReview' },
  { path: '/pages/orderReview/orderReviewRefuse', title: 'orderReviewRefuse' },
  { path: '/pages/enrollOrder/enrollOrder', title: '报名订单', pullDown: true },
  { path: '/pages/enrollOrderVerify/enrollOrderVerify', title: '报名订单', pullDown: true },
  { path: '/pages/enrollOrderVerify/enrollOrderVerifyMaster', title: '报名订单', pullDown: true },
  { path: '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime', title: '报名订单', pullDown: true },
  { path: '/pages/tuiFei/tuiFei', title: '退课' },
  { path: '/pages/classEnding/classEnding', title: '结课', pullDown: true },
  { path: '/pages/dropCourses/dropCourses', title: '退课', pullDown: true },
  { path: '/pages/extendApply/extendApplyPage', title: '批量延期', bounce: true },
  { path: '/pages/extendApply/extendApply', title: '延期申请', bounce: true },
] satisfies PageEntry[]
