declare module '../school' {
  interface School {
    payAppeals: PayAppeal[]
    missingLessons: MissingLesson[]
  }
}

/** What a teacher said against the pay of a lesson. */
export interface PayAppeal {
  lessonId: number
  content: string
  time: string
  reply?: { content: string; time: string }
}

/** A lesson that a teacher has held and misses in the timetable. */
export interface MissingLesson {
  userId: number
  day: string
  start: string
  end: string
  content: string
  time: string
  reply?: { content: string; userId: number; time: string }
}
