import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/curriculum/teacherPayCurriculum', title: '我的课酬' },
  { path: '/pages/curriculum/classPayCurriculum', title: '我的课酬' },
  { path: '/pages/calculationWages/calculationWages', title: '计算工资' },
  { path: '/pages/wagesRecord/wagesRecord', title: '历史记录工资草稿箱' },
  { path: '/pages/calculationTempWages/calculationTempWages', title: '查仓库' },
] satisfies PageEntry[]
