import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/ScanEliminatingclass/ScanEliminatingclass',
    pullDown: true,
    load: () => import('./rollcall/ScanEliminatingclass.vue'),
  },
  {
    path: '/pages/RollcallEliminatingclass/RollcallEliminatingclass',
    pullDown: true,
    load: () => import('./rollcall/RollcallEliminatingclass.vue'),
  },
  {
    path: '/pages/QuickScheduling/QuickScheduling',
    load: () => import('./single/QuickScheduling.vue'),
  },
  {
    path: '/pages/curriculum/curriculum',
    load: () => import('./timetable/curriculum.vue'),
  },
  {
    path: '/pages/curriculum/tvlMiniCurriculum',
    load: () => import('./timetable/tvlMiniCurriculum.vue'),
  },
  {
    path: '/pages/studentattendance/studentattendance',
    load: () => import('./rollcall/studentattendance.vue'),
  },
  {
    path: '/pages/saveAttendance/saveAttendance',
    bounce: true,
    load: () => import('./rollcall/saveAttendance.vue'),
  },
  {
    path: '/pages/privateQuickScheduling/privateQuickScheduling',
    load: () => import('./single/privateQuickScheduling.vue'),
  },
  { path: '/pages/Scheduling/Scheduling', load: () => import('./scheduling/Scheduling.vue') },
  { path: '/pages/myClasses/myClasses', load: () => import('./classes/myClasses.vue') },
  { path: '/pages/myClasses/class', load: () => import('./classes/class.vue') },
  {
    path: '/pages/myClassAdd/myClassAdd',
    load: () => import('./newClass/myClassAdd.vue'),
  },
  {
    path: '/pages/myClassesDet/myClassesDet',
    load: () => import('./classDetails/myClassesDet.vue'),
  },
  {
    path: '/pages/RollcallOutside/RollcallOutside',
    bounce: true,
    load: () => import('./rollcall/RollcallOutside.vue'),
  },
  {
    path: '/pages/RollcallSignin/RollcallSignin',
    bounce: true,
    load: () => import('./rollcall/RollcallSignin.vue'),
  },
] satisfies Route[]
