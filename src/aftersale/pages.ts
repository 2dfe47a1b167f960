import type { Route } from '@/platform/pageStack'

export default [
  { path: '/pages/refund/refund', load: () => import('./refund/refund.vue') },
  {
    path: '/pages/orderReview/orderReview',
    load: () => import('./review/orderReview.vue'),
  },
  {
    path: '/pages/orderReviewDj/orderReviewDj',
    load: () => import('./review/orderReviewDj.vue'),
  },
  {
    path: '/pages/orderReview/orderReviewTuiFei',
    load: () => import('./review/orderReviewTuiFei.vue'),
  },
  {
    path: '/pages/orderReview/orderReviewRefuse',
    load: () => import('./review/orderReviewRefuse.vue'),
  },
  {
    path: '/pages/enrollOrder/enrollOrder',
    pullDown: true,
    load: () => import('./lists/enrollOrder.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerify',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerify.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerifyMaster',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerifyMaster.vue'),
  },
  {
    path: '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime',
    pullDown: true,
    load: () => import('./lists/enrollOrderVerifyMasterByTime.vue'),
  },
  { path: '/pages/tuiFei/tuiFei', load: () => import('./drops/tuiFei.vue') },
  { path: '/pages/classEnding/classEnding', load: () => import('./drops/classEnding.vue') },
  { path: '/pages/dropCourses/dropCourses', load: () => import('./drops/dropCourses.vue') },
  {
    path: '/pages/extendApply/extendApplyPage',
    bounce: true,
    load: () => import('./validity/extendApplyPage.vue'),
  },
  {
    path: '/pages/extendApply/extendApply',
    bounce: true,
    load: () => import('./validity/extendApply.vue'),
  },
] satisfies Route[]
