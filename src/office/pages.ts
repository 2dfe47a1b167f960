import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/applicationAudit/applicationAudit', title: '我的申请', pullDown: true },
  { path: '/pages/applicationAudit/applicationAudit1', title: '我的申请', pullDown: true },
  {
    path: '/pages/applicationAudit/applicationAudit2',
    pullDown: true,
    load: () => import('./approverTest/applicationAudit2.vue'),
  },
  { path: '/pages/applicationAuditAdd/applicationAuditAdd', title: '发起申请' },
  { path: '/pages/applicationAuditShenhe/applicationAuditShenhe', title: '审核界面', pullDown: true },
  { path: '/pages/applicationDet/applicationDet', title: '申请详情' },
] satisfies PageEntry[]
