import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/index/index', title: '工作台', pullDown: true, load: () => import('./index.vue') },
  { path: '/pages/index2/index', title: '工作台', pullDown: true, load: () => import('./index2/index.vue') },
  {
    path: '/pages/applicationMenu/applicationMenu',
    title: '工作台',
    pullDown: true,
    load: () => import('./index2/applicationMenu.vue'),
  },
  { path: '/pages/readGonggao/readGonggao', title: '', load: () => import('./readGonggao.vue') },
  { path: '/pages/Notice/Notice', title: '通知公告', pullDown: true, load: () => import('./Notice.vue') },
  { path: '/pages/video/video', title: '视频处理', load: () => import('./index2/video.vue') },
] satisfies PageEntry[]
