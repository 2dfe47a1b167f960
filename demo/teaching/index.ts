import type { Area } from '../school'
import seeds from './seed'
import single from './single'
import timetable from './timetable'

export default { seeds, replies: [...timetable, ...single] } satisfies Area
