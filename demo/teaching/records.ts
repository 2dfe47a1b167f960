declare module '../school' {
  interface School {
    courses: Course[]
    classes: Classroom[]
    lessons: Lesson[]
  }
}

export interface Course {
  id: number
  name: string
}

export interface Classroom {
  id: number
  name: string
  courseId: number
  teacherId: number
  orgId: number
  studentIds: number[]
}

/** A lesson of the timetable. */
export interface Lesson {
  id: number
  classId: number
  /** "2024-03-05 10:00:00" */
  startTime: string
  endTime: string
  /** Students whose roll has been called. */
  attended: number[]
  /** Those of them who were not there, by student id: 1 on leave, 2 ill, 3 absent. */
  away?: Record<number, 1 | 2 | 3>
  /** Customers who do not belong to the class and come to try this lesson. */
  guests?: number[]
  finished: boolean
}
