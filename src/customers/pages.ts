import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/studentDetail/studentDetail',
    title: 'orderReviewRefuse',
    load: () => import('./samples/studentDetail.vue'),
  },
  {
    path: '/pages/CustomerDet/studentDetailEdit',
    title: 'orderReviewRefuse',
    load: () => import('./baseInfo/studentDetailEdit.vue'),
  },
  {
    path: '/pages/CustomerDet/CustomerDet',
    title: '客户详情',
    load: () => import('./CustomerDet/CustomerDet.vue'),
  },
  {
    path: '/pages/addnamelist/addnamelist',
    title: '新建名单',
    load: () => import('./samples/addnamelist.vue'),
  },
  {
    path: '/pages/newCustomerDet/newCustomerDet',
    title: '新建名单',
    load: () => import('./baseInfo/newCustomerDet.vue'),
  },
  {
    path: '/pages/addcustomerLabel/addcustomerLabel',
    title: '添加客户标签',
    load: () => import('./labels/addcustomerLabel.vue'),
  },
  {
    path: '/pages/addencouageLabel/addencouageLabel',
    title: '添加鼓励标签',
    load: () => import('./labels/addencouageLabel.vue'),
  },
  {
    path: '/pages/namelistlibrary/namelistlibrary',
    title: '名单库',
    pullDown: true,
    load: () => import('./lists/namelistlibrary.vue'),
  },
  {
    path: '/pages/studentFiles/studentFiles',
    title: '我的学员',
    pullDown: true,
    load: () => import('./lists/studentFiles.vue'),
  },
  {
    path: '/pages/followStudentList/followStudentList',
    title: 'menu',
    pullDown: true,
    load: () => import('./lists/followStudentList.vue'),
  },
  {
    path: '/pages/addvisitrecord/addvisitrecord',
    title: '添加回访记录',
    load: () => import('./addvisitrecord/addvisitrecord.vue'),
  },
  {
    path: '/pages/appointmentclass/appointmentclass',
    title: '预约上课',
    load: () => import('./appointmentclass/appointmentclass.vue'),
  },
  { path: '/pages/formFollow/formFollow', title: '跟进表单', load: () => import('./growth/formFollow.vue') },
  {
    path: '/pages/formGrowup/formGrowup',
    title: '学员成长档案表单',
    load: () => import('./growth/formGrowup.vue'),
  },
  {
    path: '/pages/CustomerDetFile/CustomerDetFile',
    title: '',
    load: () => import('./growth/CustomerDetFile.vue'),
  },
  {
    path: '/pages/CustomerDetFile/CustomerDetFileModel',
    title: '',
    load: () => import('./growth/CustomerDetFileModel.vue'),
  },
  {
    path: '/pages/orgUserPage/orgUserPage',
    title: '',
    pullDown: true,
    bounce: true,
    load: () => import('./staff/orgUserPage.vue'),
  },
] satisfies PageEntry[]
