import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/studentDetail/studentDetail',
    load: () => import('./samples/studentDetail.vue'),
  },
  {
    path: '/pages/CustomerDet/studentDetailEdit',
    load: () => import('./baseInfo/studentDetailEdit.vue'),
  },
  {
    path: '/pages/CustomerDet/CustomerDet',
    load: () => import('./CustomerDet/CustomerDet.vue'),
  },
  {
    path: '/pages/addnamelist/addnamelist',
    load: () => import('./samples/addnamelist.vue'),
  },
  {
    path: '/pages/newCustomerDet/newCustomerDet',
    load: () => import('./baseInfo/newCustomerDet.vue'),
  },
  {
    path: '/pages/addcustomerLabel/addcustomerLabel',
    load: () => import('./labels/addcustomerLabel.vue'),
  },
  {
    path: '/pages/addencouageLabel/addencouageLabel',
    load: () => import('./labels/addencouageLabel.vue'),
  },
  {
    path: '/pages/namelistlibrary/namelistlibrary',
    pullDown: true,
    load: () => import('./lists/namelistlibrary.vue'),
  },
  {
    path: '/pages/studentFiles/studentFiles',
    pullDown: true,
    load: () => import('./lists/studentFiles.vue'),
  },
  {
    path: '/pages/followStudentList/followStudentList',
    pullDown: true,
    load: () => import('./lists/followStudentList.vue'),
  },
  {
    path: '/pages/addvisitrecord/addvisitrecord',
    load: () => import('./addvisitrecord/addvisitrecord.vue'),
  },
  {
    path: '/pages/appointmentclass/appointmentclass',
    load: () => import('./appointmentclass/appointmentclass.vue'),
  },
  { path: '/pages/formFollow/formFollow', load: () => import('./growth/formFollow.vue') },
  {
    path: '/pages/formGrowup/formGrowup',
    load: () => import('./growth/formGrowup.vue'),
  },
  {
    path: '/pages/CustomerDetFile/CustomerDetFile',
    load: () => import('./growth/CustomerDetFile.vue'),
  },
  {
    path: '/pages/CustomerDetFile/CustomerDetFileModel',
    load: () => import('./growth/CustomerDetFileModel.vue'),
  },
  {
    path: '/pages/orgUserPage/orgUserPage',
    pullDown: true,
    bounce: true,
    load: () => import('./staff/orgUserPage.vue'),
  },
] satisfies Route[]
