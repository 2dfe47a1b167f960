import type { Area } from '../school'
import comments from './comments'
import homework from './homework'
import seeds from './seed'

export default {
  seeds,
  queries: {
    '/pages/teaComment/teaComment': 'attendance_ids=712101001',
    '/pages/teaCommentByFollow/teaCommentByFollow': 'attendance_ids=712101001',
    '/pages/commentList/commentList': 'schedule_id=7121',
    '/pages/workDet/workDet': 'homework_id=15001',
    '/pages/releaseWork/releaseWork': 'homeworkid=15001',
    '/pages/studentHomeWork/studentHomeWork': 'homework_id=16001',
  },
  replies: [...comments, ...homework],
} satisfies Area
