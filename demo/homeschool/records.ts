declare module '../school' {
  interface School {
    evaluations: Evaluation[]
  }
}

/** A teacher's evaluation of one student in one lesson. */
export interface Evaluation {
  id: number
  lessonId: number
  studentId: number
  rating: number
  content: string
}
