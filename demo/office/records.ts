import type { DecidedStep, RoleStep } from '../../src/approvals/data'
import type { saveApplication } from '../../src/office/applications/operations'

declare module '../school' {
  interface School {
    /** Who decides on each service of the office, by its name. */
    officeApprovers: Map<string, DecidedStep[]>
    internalApplications: InternalApplication[]
  }
}

type Sent = Parameters<typeof saveApplication>[0]

/** What staff apply for besides money that goes through the ledger. */
export interface InternalApplication {
  id: number
  creatorId: number
  createTime: string
  /** As the app sent it. */
  content: Partial<Record<Exclude<keyof Sent, 'approveList'>, string>>
  steps: RoleStep[]
  /** 0: saved for later. */
  approvalId: number
}
