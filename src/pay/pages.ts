import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/curriculum/teacherPayCurriculum',
    load: () => import('./lessons/teacherPayCurriculum.vue'),
  },
  { path: '/pages/curriculum/classPayCurriculum', load: () => import('./lessons/classPayCurriculum.vue') },
  { path: '/pages/calculationWages/calculationWages', title: '计算工资' },
  { path: '/pages/wagesRecord/wagesRecord', title: '历史记录工资草稿箱' },
  { path: '/pages/calculationTempWages/calculationTempWages', title: '查仓库' },
] satisfies PageEntry[]
