import type { Route } from '@/platform/pageStack'

export default [
  { path: '/pages/financeGet/financeGet', pullDown: true, load: () => import('./legacy/financeGet.vue') },
  {
    path: '/pages/financeGetAdd/financeGetAdd',
    pullDown: true,
    load: () => import('./legacy/financeGetAdd.vue'),
  },
  { path: '/pages/financeDet/financeDet', pullDown: true, load: () => import('./legacy/financeDet.vue') },
  { path: '/pages/cwmenu/cwmenu', pullDown: true, load: () => import('./legacy/cwmenu.vue') },
  { path: '/pages/cwmenuMore/cwmenuMore', pullDown: true, load: () => import('./legacy/cwmenuMore.vue') },
  { path: '/pages/cwmenuOther/cwmenuOther', pullDown: true, load: () => import('./legacy/cwmenuOther.vue') },
  { path: '/pages/cwmenuDet/cwmenuDet', pullDown: true, load: () => import('./legacy/cwmenuDet.vue') },
  {
    path: '/pages/cwmenuDet/cwmenuDetOnline',
    pullDown: true,
    load: () => import('./legacy/cwmenuDetOnline.vue'),
  },
  {
    path: '/pages/cwmenuQiankuan/cwmenuQiankuan',
    pullDown: true,
    load: () => import('./totals/cwmenuQiankuan.vue'),
  },
  {
    path: '/pages/cwmenuPz/cwmenuPz',
    pullDown: true,
    bounce: true,
    load: () => import('./ledger/cwmenuPz.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalSr',
    bounce: true,
    load: () => import('./totals/cwmenuTotalSr.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalZc',
    bounce: true,
    load: () => import('./totals/cwmenuTotalZc.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalYs',
    bounce: true,
    load: () => import('./totals/cwmenuTotalYs.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalYf',
    bounce: true,
    load: () => import('./totals/cwmenuTotalYf.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalHdsr',
    bounce: true,
    load: () => import('./totals/cwmenuTotalHdsr.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalPt',
    bounce: true,
    load: () => import('./totals/cwmenuTotalPt.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalLssr',
    bounce: true,
    load: () => import('./totals/cwmenuTotalLssr.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalQtyw',
    bounce: true,
    load: () => import('./totals/cwmenuTotalQtyw.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalXjye',
    bounce: true,
    load: () => import('./totals/cwmenuTotalXjye.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalSrAll',
    bounce: true,
    load: () => import('./totals/cwmenuTotalSrAll.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalXjye/list',
    bounce: true,
    load: () => import('./totals/cwmenuTotalXjye/list.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalPt/list',
    bounce: true,
    load: () => import('./totals/cwmenuTotalPt/list.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalLssr/list',
    bounce: true,
    load: () => import('./totals/cwmenuTotalLssr/list.vue'),
  },
  {
    path: '/pages/cwmenuTotal/cwmenuTotalPt/detail',
    bounce: true,
    load: () => import('./totals/cwmenuTotalPt/detail.vue'),
  },
  {
    path: '/pages/cwmenuPz/cwmenuPzEdit',
    bounce: true,
    load: () => import('./ledger/cwmenuPzEdit.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSqPz',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSqPz.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSqPz2',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSqPz.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSqFy',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSqFy.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSqFy2',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSqFy2.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSqQj',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSqQj.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuSq',
    pullDown: true,
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuSq.vue'),
  },
  {
    path: '/pages/cwmenuSq/cwmenuDetail',
    bounce: true,
    load: () => import('./applications/cwmenuSq/cwmenuDetail.vue'),
  },
  {
    path: '/pages/cwmenuSp/cwmenuDetail',
    pullDown: true,
    bounce: true,
    load: () => import('./applications/cwmenuSp/cwmenuDetail.vue'),
  },
  {
    path: '/pages/cwmenuSp/cwmenuSp',
    pullDown: true,
    bounce: true,
    load: () => import('./applications/cwmenuSp/cwmenuSp.vue'),
  },
] satisfies Route[]
