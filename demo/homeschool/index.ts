import type { Area } from '../school'
import comments from './comments'
import seeds from './seed'

export default {
  seeds,
  queries: {
    '/pages/teaComment/teaComment': 'attendance_ids=712101001',
    '/pages/teaCommentByFollow/teaCommentByFollow': 'attendance_ids=712101001',
    '/pages/commentList/commentList': 'schedule_id=7121',
  },
  replies: [...comments],
} satisfies Area
