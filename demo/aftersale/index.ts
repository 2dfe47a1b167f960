import type { Area } from '../school'
import reviews from './reviews'

export default {
  queries: {
    '/pages/orderReview/orderReview': 'orderId=9500',
    '/pages/orderReviewDj/orderReviewDj': 'orderId=9700',
    '/pages/orderReview/orderReviewTuiFei': 'orderId=9500',
    '/pages/orderReview/orderReviewRefuse': 'orderId=9500',
    '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime': 'tabnum=2',
  },
  replies: [...reviews],
} satisfies Area
