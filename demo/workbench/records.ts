declare module '../school' {
  interface School {
    notices: Notice[]
    /** What users chose for their workbench, by user and role. */
    benchChoices: Map<string, BenchChoice>
    /** By user. */
    boardChoices: Map<number, BoardChoice>
  }
}

/** A user's menu or home blocks in one role: JSON text of authority names, and whether the choice is switched on. */
interface SavedNames {
  workbenchText: string
  opened: number
}

export interface BenchChoice {
  menu?: SavedNames
  blocks?: SavedNames
}

/** Which figures a user sees on the boards of the workbench. */
export interface BoardChoice {
  hiddenSales: string[]
  hiddenTeaching: string[]
  key: string[]
}

export interface Notice {
  id: number
  title: string
  content: string
  createTime: string
  read: boolean
}
