import type { PageEntry } from '@/platform/pageStack'

export default [
  { path: '/pages/orderReviewShop/orderReviewShop', title: 'orderReviewShop' },
  { path: '/pages/enrollOrderShop/enrollOrderShop', title: '商城订单', pullDown: true },
  { path: '/pages/workerPosterDet/workerPosterDet', title: '分享名片' },
  { path: '/pages/Marketing/Marketing', title: '营销推广', pullDown: true },
  { path: '/pages/learningcircle/learningcircle', title: '学习圈' },
  { path: '/pages/articlecontent/articlecontent', title: '文章内容' },
  { path: '/pages/zanlist/zanlist', title: '点赞列表' },
  { path: '/pages/Publish/Publish', title: '发表', darkStatusText: true },
  { path: '/pages/learncirList/learncirList', title: '评论草稿箱足迹' },
  { path: '/pages/posters/posters', title: '宣传海报' },
  { path: '/pages/postersDet/postersDet', title: '宣传海报详情' },
  { path: '/pages/BOSSmailbox/BOSSmailbox', title: 'BOSS信箱' },
  { path: '/pages/mailboxRecord/mailboxRecord', title: 'BOSS信箱历史记录' },
  { path: '/pages/groupDetail/groupDetail', title: '拼团明细', pullDown: true },
  { path: '/pages/giftBagDetail/giftBagDetail', title: '购买明细', pullDown: true },
  { path: '/pages/onlineOrder/onlineOrder', title: '在线订单' },
  { path: '/pages/onlineOrder/detail', title: '在线订单详情' },
  { path: '/pages/onlineOrder/detail2', title: '在线团订单详情' },
  { path: '/pages/copyGroupData/copyGroupData', title: '数据播报模板', bounce: true },
] satisfies PageEntry[]
