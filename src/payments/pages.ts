import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/coursePackage/coursePackage',
    load: () => import('./coursePackage/coursePackage.vue'),
  },
  {
    path: '/pages/balanceRecord/balanceRecord',
    load: () => import('./memberCard/balanceRecord.vue'),
  },
  {
    path: '/pages/vipMemberRecord/vipMemberRecord',
    pullDown: true,
    load: () => import('./memberCard/vipMemberRecord.vue'),
  },
  {
    path: '/pages/registrationFreePay/registrationFreePay',
    load: () => import('./classic/registrationFreePay.vue'),
  },
  {
    path: '/pages/qvPayPage/qvPayPage',
    bounce: true,
    load: () => import('./classic/qvPayPage.vue'),
  },
  {
    path: '/pages/enrollPay/payFrontmoney',
    load: () => import('./collection/payFrontmoney.vue'),
  },
  {
    path: '/pages/enrollPay/offlineCollection',
    load: () => import('./collection/offlineCollection.vue'),
  },
  {
    path: '/pages/enrollPay/onlineCollection',
    load: () => import('./collection/onlineCollection.vue'),
  },
  {
    path: '/pages/enrollPay/offinesucc',
    load: () => import('./collection/offinesucc.vue'),
  },
  { path: '/pages/payOrder/list', load: () => import('./payOrder/list.vue') },
  { path: '/pages/payOrder/detail', load: () => import('./payOrder/detail.vue') },
  {
    path: '/pages/enrollPay/costSharing',
    load: () => import('./collection/costSharing.vue'),
  },
  {
    path: '/pages/orderCashier/orderCashier',
    bounce: true,
    load: () => import('./cashier/orderCashier.vue'),
  },
  {
    path: '/pages/orderCashier/orderPayArrears',
    bounce: true,
    load: () => import('./cashier/orderPayArrears.vue'),
  },
  {
    path: '/pages/coursePackage/coursePackageHistory',
    bounce: true,
    load: () => import('./coursePackage/coursePackageHistory.vue'),
  },
] satisfies Route[]
