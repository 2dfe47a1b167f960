import type { Area } from '../school'
import { date } from '../time'
import broadcast from './broadcast'
import campaigns from './campaigns'
import onlineOrders from './onlineOrders'
import posters from './posters'
import seeds from './seed'

export default {
  seeds,
  queries: {
    '/pages/groupDetail/groupDetail': 'id=15001',
    '/pages/giftBagDetail/giftBagDetail': `id=3101&s=${date(-30)}&e=${date()}`,
    '/pages/onlineOrder/onlineOrder': 'tabnum=2',
    '/pages/onlineOrder/detail': 'state=1&id=15001',
    '/pages/onlineOrder/detail2': 'state=0&ids=15001,15002&into=0&headid=15001&shopid=3111',
    '/pages/enrollOrderShop/enrollOrderShop': 'pageTitle=拼团订单&tabnum=2',
    '/pages/orderReviewShop/orderReviewShop': 'pageTitle=拼团订单&orderId=15001',
    '/pages/articlecontent/articlecontent': 'titlename=第一次家长会怎么开',
    '/pages/learncirList/learncirList': 'page=2',
    '/pages/postersDet/postersDet': 'aid=3201',
  },
  authors: { principal: ['营销-所有'] },
  replies: [...campaigns, ...onlineOrders, ...broadcast, ...posters],
} satisfies Area
