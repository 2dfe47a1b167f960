import type { Route } from '@/platform/pageStack'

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
  { path: '/pages/learningcircle/learningcircle', load: () => import('./samples/learningcircle.vue') },
  { path: '/pages/articlecontent/articlecontent', load: () => import('./samples/articlecontent.vue') },
  { path: '/pages/zanlist/zanlist', load: () => import('./samples/zanlist.vue') },
  { path: '/pages/Publish/Publish', darkStatusText: true, load: () => import('./samples/Publish.vue') },
  { path: '/pages/learncirList/learncirList', load: () => import('./samples/learncirList.vue') },
  { path: '/pages/posters/posters', load: () => import('./posters/posters.vue') },
  { path: '/pages/postersDet/postersDet', load: () => import('./posters/postersDet.vue') },
  { path: '/pages/BOSSmailbox/BOSSmailbox', load: () => import('./samples/BOSSmailbox.vue') },
  { path: '/pages/mailboxRecord/mailboxRecord', load: () => import('./samples/mailboxRecord.vue') },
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
] satisfies Route[]
