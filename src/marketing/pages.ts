import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/orderReviewShop/orderReviewShop',
    load: () => import('./shopOrders/orderReviewShop.vue'),
  },
  {
    path: '/pages/enrollOrderShop/enrollOrderShop',
    pullDown: true,
    load: () => import('./shopOrders/enrollOrderShop.vue'),
  },
  {
    path: '/pages/workerPosterDet/workerPosterDet',
    load: () => import('./posters/workerPosterDet.vue'),
  },
  {
    path: '/pages/Marketing/Marketing',
    pullDown: true,
    load: () => import('./campaigns/Marketing.vue'),
  },
  { path: '/pages/learningcircle/learningcircle', title: '学习圈' },
  { path: '/pages/articlecontent/articlecontent', title: '文章内容' },
  { path: '/pages/zanlist/zanlist', title: '点赞列表' },
  { path: '/pages/Publish/Publish', title: '发表', darkStatusText: true },
  { path: '/pages/learncirList/learncirList', title: '评论草稿箱足迹' },
  { path: '/pages/posters/posters', load: () => import('./posters/posters.vue') },
  { path: '/pages/postersDet/postersDet', load: () => import('./posters/postersDet.vue') },
  { path: '/pages/BOSSmailbox/BOSSmailbox', title: 'BOSS信箱' },
  { path: '/pages/mailboxRecord/mailboxRecord', title: 'BOSS信箱历史记录' },
  {
    path: '/pages/groupDetail/groupDetail',
    pullDown: true,
    load: () => import('./campaigns/groupDetail.vue'),
  },
  {
    path: '/pages/giftBagDetail/giftBagDetail',
    pullDown: true,
    load: () => import('./campaigns/giftBagDetail.vue'),
  },
  { path: '/pages/onlineOrder/onlineOrder', load: () => import('./onlineOrders/onlineOrder.vue') },
  { path: '/pages/onlineOrder/detail', load: () => import('./onlineOrders/detail.vue') },
  { path: '/pages/onlineOrder/detail2', load: () => import('./onlineOrders/detail2.vue') },
  {
    path: '/pages/copyGroupData/copyGroupData',
    bounce: true,
    load: () => import('./broadcast/copyGroupData.vue'),
  },
] satisfies PageEntry[]
