import type { PageEntry } from '@/platform/pageStack'
import login from './login.vue'

export default [
  // Here the app begins for whoever has no session: a file of its own would come after all others.
  {
    path: '/pages/login/login',
    title: '登录',
    darkStatusText: true,
    load: () => Promise.resolve({ default: login }),
  },
  { path: '/pages/agreement/agreement', title: '平台用户服务协议', load: () => import('./agreement.vue') },
  { path: '/pages/mine/mine', title: '我的', load: () => import('./mine.vue') },
  {
    path: '/pages/personalInfor/personalInfor',
    title: '个人信息',
    load: () => import('./personalInfor.vue'),
  },
  {
    path: '/pages/changePassword/changePassword',
    title: '修改密码',
    load: () => import('./changePassword.vue'),
  },
  { path: '/pages/mine/mineZc', title: '隐私政策和服务协议', load: () => import('./mineZc.vue') },
  { path: '/pages/autoLogin/autoLogin', title: '', pullDown: true, load: () => import('./autoLogin.vue') },
  { path: '/pages/help/help', title: '智能客服', bounce: true, load: () => import('./help.vue') },
  { path: '/pages/help/tuwen', title: '图文详情', bounce: true, load: () => import('./tuwen.vue') },
] satisfies PageEntry[]
