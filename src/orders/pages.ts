import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/registrationFree/registrationFree', title: '报名缴费' },
  { path: '/pages/registrationFreeDeposit/registrationFreeDeposit', title: '报名缴费' },
  { path: '/pages/registrationFree/registrationBu', title: '补交欠款' },
  { path: '/pages/registrationFree/registrationBJQK', title: '补交欠款' },
  { path: '/pages/studentenrolment/studentenrolment', title: '学员报名' },
  { path: '/pages/signuporder/signuporder', title: '报名订单' },
  {
    path: '/pages/transferCourses/transferCourses',
    pullDown: true,
    load: () => import('./transfers/transferCourses.vue'),
  },
  {
    path: '/pages/transferOrg/transferOrg',
    pullDown: true,
    load: () => import('./transfers/transferOrg.vue'),
  },
  {
    path: '/pages/trCoursesEdit/trCoursesEdit',
    pullDown: true,
    load: () => import('./transfers/trCoursesEdit.vue'),
  },
  {
    path: '/pages/enrollPay/enrollPay',
    load: () => import('./enrolment/enrollPay.vue'),
  },
  {
    path: '/pages/transferCourse/transferCourse',
    bounce: true,
    load: () => import('./transfers/transferCourse.vue'),
  },
] satisfies PageEntry[]
