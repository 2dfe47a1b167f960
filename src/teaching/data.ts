/** What other areas use of the lessons. */
export { findHeldLessons, type LessonCounts } from './lessons/heldLessons'
/** The lessons of some campuses, day by day. */
export { findLessons, type CourseSchedule, type LessonEntry } from './lessons/operations'
