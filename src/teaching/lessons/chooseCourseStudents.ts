import { showOver } from '@/platform/prompts'
import CourseStudents from './CourseStudents.vue'
import type { CourseStudent } from './operations'

export interface StudentChoice {
  /** The course and its campus, and the lesson that the students are for, if it exists already. */
  of: { course_id: number; sys_org_id: number; schedule_id?: number }
  /** Who has been chosen before. */
  chosen?: CourseStudent[]
  confirmText: string
  /** Gets the chosen ones; the picker stays when this gives false. */
  take: (chosen: CourseStudent[]) => boolean | Promise<boolean>
}

/** Somebody who has bought two courses counts twice. */
export const keyOf = ({ id, course_id }: Pick<CourseStudent, 'id' | 'course_id'>) => `${id}-${course_id}`

export const chooseCourseStudents = (choice: StudentChoice) => showOver(CourseStudents, choice)
