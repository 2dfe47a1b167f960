declare module '../school' {
  interface School {
    evaluations: Evaluation[]
    commentTemplates: CommentTemplate[]
    quickPhrases: QuickPhrase[]
  }
}

/** A teacher's comment on one student in one lesson. */
export interface Evaluation {
  id: number
  lessonId: number
  studentId: number
  rating: number
  content: string
  scores?: { title: string; value: number }[]
  /** Stored paths. */
  images?: string[]
  videos?: string[]
  voice?: string
  /** What the parents have answered. */
  reply?: { rating: number; content: string }
}

export interface CommentTemplate {
  id: number
  name: string
  items: string[]
  /** How many stars each item has. */
  scale: number
}

export interface QuickPhrase {
  id: number
  /** 0: everybody's. */
  userId: number
  words: string
}
