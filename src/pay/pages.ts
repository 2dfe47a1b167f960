import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/curriculum/teacherPayCurriculum',
    load: () => import('./lessons/teacherPayCurriculum.vue'),
  },
  { path: '/pages/curriculum/classPayCurriculum', load: () => import('./lessons/classPayCurriculum.vue') },
  { path: '/pages/calculationWages/calculationWages', load: () => import('./salary/calculationWages.vue') },
  { path: '/pages/wagesRecord/wagesRecord', load: () => import('./salary/wagesRecord.vue') },
  {
    path: '/pages/calculationTempWages/calculationTempWages',
    load: () => import('./salary/calculationTempWages.vue'),
  },
] satisfies Route[]
