import type { Area } from '../school'
import seeds from './seed'
import timetable from './timetable'

export default { seeds, replies: [...timetable] } satisfies Area
