declare module '../school' {
  interface School {
    approvals: Approval[]
  }
}

/** Who decides on a request, and what has happened to it so far. */
export interface Approval {
  id: number
  signJointly: boolean
  /** 1 in review, 2 agreed, 3 refused. */
  status: 1 | 2 | 3
  approvers: Approver[]
  ccIds: number[]
  messages: Message[]
}

interface Approver {
  userId: number
  /** Those of one group decide together; the groups come one after another. */
  group: number
  /** 0 waits, 1 decides now, 2 agreed, 3 refused, 4 handed on. */
  status: 0 | 1 | 2 | 3 | 4
}

export interface Message {
  id: number
  userId: number
  title: string
  msg: string
  /** 1 a comment, 2 a decision to go on, 3 a refusal. */
  type: 1 | 2 | 3
  imgs: string[]
  /** To whom it was handed on. */
  toId?: number
  time: string
}
