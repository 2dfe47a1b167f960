import type { Area } from '../school'
import comments from './comments'
import competitions from './competitions'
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
    '/pages/teacherRecord/teacherRecord': 'pagenum=1&com_id=18001',
    '/pages/recordResults/recordResults': 'comm=1&pagenum=1&competiton_id=18001&stu_id=1001&stu_name=王子轩',
    '/pages/starRating/starRating': 'saianstar=1',
    '/pages/studentHomeWork/studentHomeWork': 'homework_id=16001',
  },
  replies: [...comments, ...homework, ...competitions],
} satisfies Area
