import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/ScanEliminatingclass/ScanEliminatingclass',
    title: '扫码销课',
    pullDown: true,
    load: () => import('./rollcall/ScanEliminatingclass.vue'),
  },
  {
    path: '/pages/RollcallEliminatingclass/RollcallEliminatingclass',
    title: '点名销课',
    pullDown: true,
    load: () => import('./rollcall/RollcallEliminatingclass.vue'),
  },
  {
    path: '/pages/QuickScheduling/QuickScheduling',
    title: '快速排课',
    load: () => import('./single/QuickScheduling.vue'),
  },
  {
    path: '/pages/curriculum/curriculum',
    title: '课程表',
    load: () => import('./timetable/curriculum.vue'),
  },
  {
    path: '/pages/curriculum/tvlMiniCurriculum',
    title: '极速版课程表',
    load: () => import('./timetable/tvlMiniCurriculum.vue'),
  },
  {
    path: '/pages/studentattendance/studentattendance',
    title: '学生考勤',
    load: () => import('./rollcall/studentattendance.vue'),
  },
  {
    path: '/pages/saveAttendance/saveAttendance',
    title: '记上课',
    bounce: true,
    load: () => import('./rollcall/saveAttendance.vue'),
  },
  {
    path: '/pages/privateQuickScheduling/privateQuickScheduling',
    title: '私教排课',
    load: () => import('./single/privateQuickScheduling.vue'),
  },
  { path: '/pages/Scheduling/Scheduling', title: '排课', load: () => import('./scheduling/Scheduling.vue') },
  { path: '/pages/myClasses/myClasses', title: '班级管理', load: () => import('./classes/myClasses.vue') },
  { path: '/pages/myClasses/class', title: '班级管理', load: () => import('./classes/class.vue') },
  {
    path: '/pages/myClassAdd/myClassAdd',
    title: '新增班级',
    load: () => import('./newClass/myClassAdd.vue'),
  },
  {
    path: '/pages/myClassesDet/myClassesDet',
    title: '我的班级详情',
    load: () => import('./classDetails/myClassesDet.vue'),
  },
  {
    path: '/pages/RollcallOutside/RollcallOutside',
    title: '',
    bounce: true,
    load: () => import('./rollcall/RollcallOutside.vue'),
  },
  {
    path: '/pages/RollcallSignin/RollcallSignin',
    title: '上课签到',
    bounce: true,
    load: () => import('./rollcall/RollcallSignin.vue'),
  },
] satisfies PageEntry[]
