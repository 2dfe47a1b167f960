declare module '../school' {
  interface School {
    evaluations: Evaluation[]
    commentTemplates: CommentTemplate[]
    quickPhrases: QuickPhrase[]
    homework: Homework[]
    competitions: Competition[]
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

/** A homework for the students of a class, to be handed in for one of its lessons. */
export interface Homework {
  id: number
  classId: number
  lessonId: number
  orgId: number
  creatorId: number
  createTime: string
  title: string
  content: string
  /** 0 a single homework, 1 a plan of check-ins. */
  kind: 0 | 1
  targetKind: 0 | 1
  groupName: string
  studentIds: number[]
  isTimed: number
  tellsPublish: number
  reminds: number
  /** "2024-03-05 16:30", and for a plan its days and its hour. */
  publishAt: string
  dueAt: string
  remindAt: string
  planStart: string
  planEnd: string
  planTime: string
  images: string[]
  videos: string[]
  handedIn: Submission[]
}

interface Submission {
  id: number
  studentId: number
  content: string
  images: string[]
  rating: number
  comment: string
}

export interface Competition {
  id: number
  name: string
  address: string
  date: string
  studentIds: number[]
  results: {
    studentId: number
    addTime: string
    achievement: string
    grade: string
    isAward: boolean
    image: string
  }[]
}
