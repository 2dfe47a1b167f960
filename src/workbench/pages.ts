import type { Route } from '@/platform/pageStack'

export default [
  { path: '/pages/index/index', pullDown: true, load: () => import('./index.vue') },
  { path: '/pages/index2/index', pullDown: true, load: () => import('./index2/index.vue') },
  {
    path: '/pages/applicationMenu/applicationMenu',
    pullDown: true,
    load: () => import('./index2/applicationMenu.vue'),
  },
  { path: '/pages/readGonggao/readGonggao', load: () => import('./readGonggao.vue') },
  { path: '/pages/Notice/Notice', pullDown: true, load: () => import('./Notice.vue') },
  { path: '/pages/stockMoney/stockMoney', load: () => import('./index2/stockMoney.vue') },
  { path: '/pages/video/video', load: () => import('./index2/video.vue') },
] satisfies Route[]
