/** What other areas use of the customers' area. */
export { default as StudentListExpand } from './lists/studentListExpand.vue'
export { default as MyStudentSearchExpand } from './lists/myStudentSearchExpand.vue'
export type { StudentSearchFilter } from './lists/filter'
/** For operations that answer with rows of `StudentListExpand`: one row, and a whole page, by example. */
export { studentPage, studentRow, type StudentRow } from './lists/studentRow'
