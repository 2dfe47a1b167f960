import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/refund/refund', title: '退费', load: () => import('./refund/refund.vue') },
  {
    path: '/pages/orderReview/orderReview',
    title: 'orderReview',
    load: () => import('./review/orderReview.vue'),
  },
  {
    path: '/pages/orderReviewDj/orderReviewDj',
    title: 'orderReviewDj',
    load: () => import('./review/orderReviewDj.vue'),
  },
  {
    path: '/pages/orderReview/orderReviewTuiFei',
    title: 'orderReview',
    load: () => import('./review/orderReviewTuiFei.vue'),
  },
  {
    path: '/pages/orderReview/orderReviewRefuse',
    title: 'orderReviewRefuse',
    load: () => import('./review/orderReviewRefuse.vue'),
  },
  {
    path: '/pages/enrollOrder/enrollOrder',
    title: '报名订单',
    pullDown: true,
    load: () => import('./lists/enrollOrder.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerify',
    title: '报名订单',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerify.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerifyMaster',
    title: '报名订单',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerifyMaster.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime',
    title: '报名订单',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerifyMasterByTime.vue'),
  },
  { path: '/pages/tuiFei/tuiFei', title: '退课', load: () => import('./drops/tuiFei.vue') },
  { path: '/pages/classEnding/classEnding', title: '结课', load: () => import('./drops/classEnding.vue') },
  { path: '/pages/dropCourses/dropCourses', title: '退课', load: () => import('./drops/dropCourses.vue') },
  {
    path: '/pages/extendApply/extendApplyPage',
    title: '批量延期',
    bounce: true,
    load: () => import('./validity/extendApplyPage.vue'),
  },
  {
    path: '/pages/extendApply/extendApply',
    title: '延期申请',
    bounce: true,
    load: () => import('./validity/extendApply.vue'),
  },
] satisfies PageEntry[]
