import type { DecidedStep } from '../../src/approvals/data'
import type { ApplicationTemplate } from '../../src/finance/applications/operations'

declare module '../school' {
  interface School {
    applications: Application[]
    applicationTemplates: ApplicationTemplate[]
    manualEntries: ManualEntry[]
  }
}

/** What was filled in. */
export interface ApplicationContent {
  tmpId: number
  formType: number
  applyType: number
  costType: number
  costTypeName: string
  subjectType: number
  settlementType: number
  itemType: number
  applyContent: string
  applyMoney: string
  studentName: string
  projectDetail: string
  joinTime: string
  collectionUser: string
  collectionNum: string
  remark: string
  excelFiles: string
  formData: string
  orgId: number
}

export interface Application {
  id: number
  creatorId: number
  createTime: string
  modifyTime: string
  content: ApplicationContent
  /** 2: taken back. */
  applyStatus: 1 | 2
  recallMsg: string
  /** 0: nobody had to decide. */
  approvalId: number
  files: { uuid: string; ossPath: string; fileName: string }[]
}

/** Money that was entered by hand. */
export interface ManualEntry {
  id: number
  /** 1 income, 2 expense, 7 an order that is reversed. */
  kind: 1 | 2 | 7
  /** 0 waits, 1 passed, -1 refused. */
  status: 0 | 1 | -1
  orgId: number
  accountId: number
  amount: number
  day: string
  creatorId: number
  createtime: string
  projectName: string
  customerName: string
  personName: string
  remark: string
  image: string
  /** Of a reversal: the order, and once it has passed the payment that took its money back. */
  orderId: number
  paymentId?: number
  steps: DecidedStep[]
  reviewerId: number
  reviewTime: string
}

export const approveNumber = ({ id, createTime }: Application) =>
  `SP${createTime.slice(0, 10).replaceAll('-', '')}${id}`
