import type { Route } from '@/platform/pageStack'

export default [
  { path: '/pages/warehousing/warehousing', load: () => import('./bills/warehousing.vue') },
  { path: '/pages/outofStock/outofStock', load: () => import('./bills/outofStock.vue') },
  { path: '/pages/allocation/allocation', load: () => import('./samples/allocation.vue') },
  { path: '/pages/outofStockNeed/outofStockNeed', load: () => import('./bills/outofStockNeed.vue') },
  { path: '/pages/warehouseRecord/warehouseRecord', load: () => import('./bills/warehouseRecord.vue') },
  { path: '/pages/checkWarehouse/checkWarehouse', load: () => import('./bills/checkWarehouse.vue') },
  { path: '/pages/warehouseOrder/warehouseOrder', load: () => import('./shipping/warehouseOrder.vue') },
  { path: '/pages/whorderDet/whorderDet', load: () => import('./shipping/whorderDet.vue') },
  { path: '/pages/inventory/inventory', load: () => import('./bills/inventory.vue') },
  {
    path: '/pages/warehousingDet/warehousingDet',
    load: () => import('./bills/warehousingDet.vue'),
    pullDown: true,
  },
  { path: '/pages/stockManage/stockManage', load: () => import('./shelves/stockManage.vue') },
  { path: '/pages/stockManage/stockManageApply', load: () => import('./documents/stockManageApply.vue') },
  {
    path: '/pages/stockManage/stockManageApprove',
    load: () => import('./documents/stockManageApprove.vue'),
    pullDown: true,
  },
  {
    path: '/pages/stockManage/stockManage2DBCk',
    load: () => import('./documents/stockManage2CGRk.vue'),
    pullDown: true,
  },
  {
    path: '/pages/stockManage/stockManage2DBRk',
    load: () => import('./samples/stockManage2DBRk.vue'),
    pullDown: true,
  },
  { path: '/pages/stockManage/stockManage2CGRk', load: () => import('./documents/stockManage2CGRk.vue') },
  {
    path: '/pages/stockManage/stockManage2XSCk',
    load: () => import('./samples/stockManage2XSCk.vue'),
    pullDown: true,
  },
  {
    path: '/pages/stockManage/stockManage2PD',
    load: () => import('./samples/stockManage2PD.vue'),
    pullDown: true,
  },
  { path: '/pages/stockManage/stockManage2Wp', load: () => import('./shelves/stockManage2Wp.vue') },
  {
    path: '/pages/stockManage/detail/stockManageDetail2DBCk',
    load: () => import('./samples/stockManageDetail2DBCk.vue'),
    pullDown: true,
    bounce: true,
  },
  {
    path: '/pages/stockManage/detail/stockManageDetail2DBRK',
    load: () => import('./samples/stockManageDetail2DBRK.vue'),
    pullDown: true,
  },
  {
    path: '/pages/stockManage/detail/stockManageDetail2CGRK',
    load: () => import('./documents/stockManageDetail2CGRK.vue'),
    pullDown: true,
  },
  {
    path: '/pages/stockManage/action/stockManageAction2CGRK',
    load: () => import('./documents/stockManageAction2CGRK.vue'),
  },
  {
    path: '/pages/stockManage/action/stockManageAction2DBCK',
    load: () => import('./samples/stockManageAction2DBCK.vue'),
  },
  {
    path: '/pages/stockManage/action/stockManageAction2PD',
    load: () => import('./samples/stockManageAction2PD.vue'),
    pullDown: true,
  },
  { path: '/pages/stockManage/shopFormatSet', load: () => import('./shelves/shopFormatSet.vue') },
  { path: '/pages/enrollPay/selectShopFormatSet', load: () => import('./shelves/selectShopFormatSet.vue') },
  {
    path: '/pages/enrollPay/selectStuShopFormatSet',
    load: () => import('./shelves/selectStuShopFormatSet.vue'),
  },
  { path: '/pages/goods/apply/apply', load: () => import('./requests/apply.vue'), bounce: true },
  { path: '/pages/goods/apply/applyPage', load: () => import('./requests/applyPage.vue') },
  { path: '/pages/goods/apply/applyDetail', load: () => import('./requests/applyDetail.vue') },
  {
    path: '/pages/goods/approve/approvePage',
    load: () => import('./requests/approvePage.vue'),
    bounce: true,
  },
  { path: '/pages/goods/approve/approveDetail', load: () => import('./requests/approveDetail.vue') },
  {
    path: '/pages/stockManage/stockManageCheckOut',
    load: () => import('./documents/stockManageCheckOut.vue'),
  },
  {
    path: '/pages/stockManage/stockManageCheckOutDetail',
    load: () => import('./documents/stockManageCheckOutDetail.vue'),
  },
] satisfies Route[]
