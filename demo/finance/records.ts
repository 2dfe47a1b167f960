import type { ApplicationTemplate } from '../../src/finance/applications/operations'

declare module '../school' {
  interface School {
    applications: Application[]
    applicationTemplates: ApplicationTemplate[]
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

export const approveNumber = ({ id, createTime }: Application) =>
  `SP${createTime.slice(0, 10).replaceAll('-', '')}${id}`
