/** What other areas use of the lessons. */
export { findHeldLessons, type LessonCounts } from './lessons/heldLessons'
