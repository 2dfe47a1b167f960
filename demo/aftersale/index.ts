import type { Area } from '../school'
import drops from './dropReplies'
import extensions from './extensions'
import refunds from './refundReplies'
import reviews from './reviews'

export default {
  seeds: { refunds: () => [], extensions: () => [] },
  queries: {
    '/pages/orderReview/orderReview': 'orderId=9500',
    '/pages/orderReviewDj/orderReviewDj': 'orderId=9700',
    '/pages/orderReview/orderReviewTuiFei': 'orderId=9801',
    '/pages/dropCourses/dropCourses': 'studentId=1001&courseId=51',
    '/pages/orderReview/orderReviewRefuse': 'orderId=9500',
    '/pages/enrollOrderVerify/enrollOrderVerifyMasterByTime': 'tabnum=2',
  },
  replies: [...reviews, ...refunds, ...drops, ...extensions],
} satisfies Area
