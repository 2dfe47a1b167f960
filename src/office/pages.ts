import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/applicationAudit/applicationAudit',
    pullDown: true,
    load: () => import('./applications/applicationAudit.vue'),
  },
  {
    path: '/pages/applicationAudit/applicationAudit1',
    load: () => import('./samples/applicationAudit1.vue'),
  },
  {
    path: '/pages/applicationAudit/applicationAudit2',
    pullDown: true,
    load: () => import('./approverTest/applicationAudit2.vue'),
  },
  {
    path: '/pages/applicationAuditAdd/applicationAuditAdd',
    load: () => import('./applications/applicationAuditAdd.vue'),
  },
  {
    path: '/pages/applicationAuditShenhe/applicationAuditShenhe',
    pullDown: true,
    load: () => import('./applications/applicationAuditShenhe.vue'),
  },
  { path: '/pages/applicationDet/applicationDet', load: () => import('./applications/applicationDet.vue') },
] satisfies Route[]
