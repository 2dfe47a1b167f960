import type { Area } from '../school'
import extensions from './extensions'
import refunds from './refundReplies'
import reviews from './reviews'

export default {
  seeds: { refunds: () => [], extensions: () => [] },
  queries: {
    '/pages/orderReview/orderReview': 'orderId=9500',
    '/pages/orderReviewDj/orderReviewDj': 'orderId=9700',
    '/pages/orderReview/orderReviewTuiFei': 'orderId=9500',
    '/pages/orderReview/orderReviewRefuse': 'orderId=9500',
    '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime': 'tabnum=2',
  },
  replies: [...reviews, ...refunds, ...extensions],
} satisfies Area
