/** What other areas use of the customers' area. */
export { default as StudentListExpand } from './lists/studentListExpand.vue'
export { default as MyStudentSearchExpand } from './lists/myStudentSearchExpand.vue'
export { default as RecordSearchExpand } from './lists/recordSearchExpand.vue'
export type { StudentSearchFilter } from './lists/filter'
/** For operations that answer with rows of `StudentListExpand`: one row, and a whole page, by example. */
export { studentPage, studentRow, type StudentRow } from './lists/studentRow'
/** The frame of a page that lists students, and what a page decides about its list. */
export { default as StudentList } from './lists/StudentList.vue'
export { countsOf, useStudentList } from './lists/useStudentList'
export { useAssignment } from './lists/useAssignment'
