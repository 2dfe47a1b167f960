import type { Route } from '@/platform/pageStack'

export default [
  { path: '/pages/hmDaily/index', load: () => import('./daily/index.vue') },
  { path: '/pages/statistics/statistics', load: () => import('./statistics/statistics.vue') },
  { path: '/pages/statistics/statistics2', load: () => import('./statistics/statistics2.vue') },
  {
    path: '/pages/PerformanceCenter/PerformanceCenter',
    pullDown: true,
    load: () => import('./performance/PerformanceCenter.vue'),
  },
  {
    path: '/pages/PerformanceCenter/PerformanceCenterOrg',
    pullDown: true,
    load: () => import('./performance/PerformanceCenterOrg.vue'),
  },
  {
    path: '/pages/PerformanceCenter/PerformanceCenterTeacher',
    pullDown: true,
    load: () => import('./performance/PerformanceCenterTeacher.vue'),
  },
  {
    path: '/pages/PerformanceCenter/PerformanceCenterHeadmaster',
    pullDown: true,
    load: () => import('./performance/PerformanceCenterHeadmaster.vue'),
  },
  {
    path: '/pages/PerformanceCenter/targetPerformanceCenter',
    load: () => import('./performance/targetPerformanceCenter.vue'),
  },
  {
    path: '/pages/PerformanceCenter/PerformanceCenter1',
    load: () => import('./performance/PerformanceCenter1.vue'),
  },
  {
    path: '/pages/CustomerAnalysis/CustomerAnalysis',
    load: () => import('./analysis/CustomerAnalysis.vue'),
  },
  {
    path: '/pages/analysis/analysis',
    pullDown: true,
    load: () => import('./analysis/analysis.vue'),
  },
  {
    path: '/pages/analysis/analysisFomal',
    pullDown: true,
    load: () => import('./analysis/analysisFomal.vue'),
  },
  {
    path: '/pages/analysis/analysisCustomer',
    load: () => import('./analysis/analysisCustomer.vue'),
  },
  { path: '/pages/StudentMenu/StudentMenu', load: () => import('./samples/StudentMenu.vue') },
  {
    path: '/pages/myStudentList/myStudentList',
    pullDown: true,
    load: () => import('./drilldown/myStudentList.vue'),
  },
  {
    path: '/pages/actStudentList/actStudentList',
    pullDown: true,
    load: () => import('./drilldown/actStudentList.vue'),
  },
  {
    path: '/pages/zhundan/zhundan',
    pullDown: true,
    load: () => import('./drilldown/zhundan.vue'),
  },
  {
    path: '/pages/hmStudentList/hmStudentList',
    pullDown: true,
    load: () => import('./drilldown/hmStudentList.vue'),
  },
  {
    path: '/pages/manyuanPage/manyuanPage',
    pullDown: true,
    load: () => import('./drilldown/manyuanPage.vue'),
  },
  {
    path: '/pages/hmStudentListTy/hmStudentListTy',
    pullDown: true,
    load: () => import('./drilldown/hmStudentListTy.vue'),
  },
  {
    path: '/pages/hmCustomerRecordList/hmCustomerRecordList',
    pullDown: true,
    load: () => import('./drilldown/hmCustomerRecordList.vue'),
  },
  {
    path: '/pages/chuqinStudentList/chuqinStudentList',
    pullDown: true,
    load: () => import('./drilldown/chuqinStudentList.vue'),
  },
  {
    path: '/pages/commonStudentList/commonStudentList',
    pullDown: true,
    load: () => import('./drilldown/commonStudentList.vue'),
  },
  {
    path: '/pages/commonStudent/commonStudent',
    pullDown: true,
    load: () => import('./drilldown/analysisStudent.vue'),
  },
  {
    path: '/pages/analysisStudent/analysisStudent',
    pullDown: true,
    load: () => import('./drilldown/analysisStudent.vue'),
  },
  { path: '/pages/attendance/attendance', load: () => import('./samples/attendance.vue') },
  { path: '/pages/xsmenu/xsmenu', load: () => import('./samples/xsmenu.vue') },
  { path: '/pages/xsmenu2/xsmenu2', load: () => import('./samples/xsmenu2.vue') },
  {
    path: '/pages/cpmenu/cpmenu',
    pullDown: true,
    load: () => import('./tuition/cpmenu.vue'),
  },
  {
    path: '/pages/chuqinlv/chuqinlv',
    pullDown: true,
    load: () => import('./attendance/chuqinlv.vue'),
  },
  {
    path: '/pages/cpmenuDet/cpmenuDet',
    pullDown: true,
    load: () => import('./tuition/cpmenuDet.vue'),
  },
  {
    path: '/pages/cpmenuDetDetail/cpmenuDetDetail',
    pullDown: true,
    load: () => import('./tuition/cpmenuDetDetail.vue'),
  },
  {
    path: '/pages/royaltyDet/royaltyDet',
    load: () => import('./performance/royaltyDet.vue'),
  },
  {
    path: '/pages/referralLeaderboard/referralLeaderboard',
    load: () => import('./drilldown/referralLeaderboard.vue'),
  },
  {
    path: '/pages/suonaStudent/suonaStudent',
    load: () => import('./drilldown/suonaStudent.vue'),
  },
  {
    path: '/pages/achievement/achievement',
    pullDown: true,
    bounce: true,
    load: () => import('./performance/achievement.vue'),
  },
  {
    path: '/pages/cwmenuXsyj/cwmenuXsyj',
    pullDown: true,
    bounce: true,
    load: () => import('./performance/cwmenuXsyj.vue'),
  },
  {
    path: '/pages/PerformanceXyhk/PerformanceXyhk',
    pullDown: true,
    bounce: true,
    load: () => import('./performance/PerformanceXyhk.vue'),
  },
  {
    path: '/pages/xfWarning/xfWarning',
    pullDown: true,
    load: () => import('./warnings/xfWarning.vue'),
  },
  {
    path: '/pages/wgjWarning/wgjWarning',
    pullDown: true,
    load: () => import('./warnings/wgjWarning.vue'),
  },
] satisfies Route[]
