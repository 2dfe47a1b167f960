import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/registrationFree/registrationFree',
    load: () => import('./classic/registrationFree.vue'),
  },
  {
    path: '/pages/registrationFreeDeposit/registrationFreeDeposit',
    load: () => import('./classic/registrationFreeDeposit.vue'),
  },
  {
    path: '/pages/registrationFree/registrationBu',
    load: () => import('./classic/registrationBu.vue'),
  },
  {
    path: '/pages/registrationFree/registrationBJQK',
    load: () => import('./classic/registrationBJQK.vue'),
  },
  {
    path: '/pages/studentenrolment/studentenrolment',
    load: () => import('./samples/studentenrolment.vue'),
  },
  {
    path: '/pages/signuporder/signuporder',
    load: () => import('./samples/signuporder.vue'),
  },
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
] satisfies Route[]
