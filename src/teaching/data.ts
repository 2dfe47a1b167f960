/** What other areas use of the lessons and classes. */
export { findClass } from './classes/operations'
export { findHeldLessons, type LessonCounts } from './lessons/heldLessons'
/** The lessons of some campuses, day by day. */
export { findLessons, type CourseSchedule, type LessonEntry } from './lessons/operations'
