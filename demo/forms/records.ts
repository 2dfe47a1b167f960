declare module '../school' {
  interface School {
    schoolForms: SchoolForm[]
    formRecords: FormRecord[]
  }
}

/** A form that the school made for follow-ups or for the growth archive. */
export interface SchoolForm {
  id: number
  title: string
  use: 'follow' | 'growth'
  /** JSON text of `formList` and `mpStyle`. */
  content: string
  submitBtnText: string
  submitSuccessText: string
  topText: string
  bottomText: string
  /** 0 open, 1 not open yet, 2 closed. */
  expire: 0 | 1 | 2
}

/** A form filled in about a customer. */
export interface FormRecord {
  id: number
  formId: number
  studentId: number
  /** The fields with their answers, as JSON text. */
  formListContent: string
  userId: number
  createTime: string
}
