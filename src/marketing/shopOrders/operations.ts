/** What was bought online, as the boards count it: by the name of their figure. */
import { maybe, operation } from '@/shell/operation'

export const findShopOrders = operation<{
  pageNo: number
  pageSize: 10
  tab: 0
  tabnum: number
  date1: string
  date2: string
  /** "秒杀订单" */
  pageData: string
  orgIds: string
}>()({
  path: 'uniapp/index/shopOrderPage',
  session: 'whole',
  answer: {
    beginDateStr: '',
    endDateStr: '',
    page: {
      count: 0,
      data: [
        {
          id: 0,
          name: '',
          nickname: '',
          phone: '',
          payTime: '',
          wxOrderId: '',
          wxPayMoney: 0,
          refundMoney: 0,
          giftBagName: '',
          buySource: '',
          formStr: '',
        },
      ],
    },
  },
})

export const findShopOrder = operation<{ orderId: string; pageData: string }>()({
  path: 'uniapp/index/shopOrderDet',
  session: 'whole',
  needs: 'bean',
  answer: {
    bean: {
      name: '',
      nickname: '',
      phone: '',
      alliancename: '',
      checkStatus: maybe(0),
      number: 0,
      wxPayMoney: 0,
      refundMoney: 0,
      payTime: '',
      wxOrderId: '',
      pRemark: '',
      salesmanname: '',
      fromname: '',
      headName: '',
      remark: '',
      formStr: '',
      payRemark: '',
    },
  },
})
