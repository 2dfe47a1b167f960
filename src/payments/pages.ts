import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/coursePackage/coursePackage',
    title: '',
    load: () => import('./coursePackage/coursePackage.vue'),
  },
  {
    path: '/pages/balanceRecord/balanceRecord',
    title: '变更记录',
    load: () => import('./memberCard/balanceRecord.vue'),
  },
  {
    path: '/pages/vipMemberRecord/vipMemberRecord',
    title: '会员记录',
    pullDown: true,
    load: () => import('./memberCard/vipMemberRecord.vue'),
  },
  {
    path: '/pages/registrationFreePay/registrationFreePay',
    title: '线上收款',
    load: () => import('./classic/registrationFreePay.vue'),
  },
  {
    path: '/pages/qvPayPage/qvPayPage',
    title: '',
    bounce: true,
    load: () => import('./classic/qvPayPage.vue'),
  },
  {
    path: '/pages/enrollPay/payFrontmoney',
    title: '预存款',
    load: () => import('./collection/payFrontmoney.vue'),
  },
  {
    path: '/pages/enrollPay/offlineCollection',
    title: '线下支付',
    load: () => import('./collection/offlineCollection.vue'),
  },
  {
    path: '/pages/enrollPay/onlineCollection',
    title: '线上支付',
    load: () => import('./collection/onlineCollection.vue'),
  },
  {
    path: '/pages/enrollPay/offinesucc',
    title: '线上支付',
    load: () => import('./collection/offinesucc.vue'),
  },
  { path: '/pages/payOrder/list', title: '订单列表', load: () => import('./payOrder/list.vue') },
  { path: '/pages/payOrder/detail', title: '订单列表', load: () => import('./payOrder/detail.vue') },
  {
    path: '/pages/enrollPay/costSharing',
    title: '费用分摊',
    load: () => import('./collection/costSharing.vue'),
  },
  {
    path: '/pages/orderCashier/orderCashier',
    title: '',
    bounce: true,
    load: () => import('./cashier/orderCashier.vue'),
  },
  {
    path: '/pages/orderCashier/orderPayArrears',
    title: '',
    bounce: true,
    load: () => import('./cashier/orderPayArrears.vue'),
  },
  {
    path: '/pages/coursePackage/coursePackageHistory',
    title: '',
    bounce: true,
    load: () => import('./coursePackage/coursePackageHistory.vue'),
  },
] satisfies PageEntry[]
