import type { Area } from '../school'
import classDetails from './classDetails'
import classes from './classes'
import newClass from './newClass'
import plans from './plans'
import recorded from './recorded'
import rollcall from './rollcall'
import seeds from './seed'
import single from './single'
import timetable from './timetable'

export default {
  seeds,
  queries: {
    '/pages/myClasses/class': 'id=61',
    '/pages/myClassesDet/myClassesDet': 'id=61',
    '/pages/Scheduling/Scheduling': 'data=61__51',
    '/pages/saveAttendance/saveAttendance': 'studentId=1001&courseId=51',
  },
  replies: [
    ...timetable,
    ...classes,
    ...classDetails,
    ...newClass,
    ...plans,
    ...single,
    ...rollcall,
    ...recorded,
  ],
} satisfies Area
