import { operation } from '@/shell/operation'
import type { FormField } from './fields'

const definition = {
  path: 'uniapp/form/getData',
  text: 'message' as const,
  answer: {
    /** The form as the school made it. `content` is JSON text of its fields and styles. */
    bean: {
      id: 0,
      title: '',
      content: '',
      submitBtnText: '',
      submitSuccessText: '',
      useTopText: 0,
      topText: '',
      useBottomText: 0,
      bottomText: '',
    },
    /** What was filled in before: JSON text of the fields with their answers. */
    record: { formListContent: '' },
    /** 0: may be handed in; 1: not yet; anything else: no longer. */
    expire: 0,
    defaultTel: '',
  },
}

export interface WantedForm {
  /** 0 when a record alone is wanted. */
  formId: string | number
  recordId: string
}

/** Follow-up forms carry the reduced session text, the growth archive's the whole. */
export const findForm = operation<WantedForm>()(definition)
export const findGrowthForm = operation<WantedForm>()({ ...definition, session: 'whole' })

export interface FilledForm {
  formId: number
  /** Empty for a new record. */
  recordId: string
  formList: FormField[]
  studentId: string
}

export const saveForm = operation<FilledForm>()({
  path: 'uniapp/form/save',
  text: 'message',
  answer: {},
})
export const saveGrowthForm = operation<FilledForm>()({
  path: 'uniapp/growup/save',
  text: 'message',
  session: 'whole',
  answer: {},
})

export const findFormPage = operation<{ pageNo: number; pageSize: number; searchData?: string }>()({
  path: 'uniapp/form/page',
  text: 'message',
  session: 'whole',
  emptyWhenRefused: true,
  answer: { page: { data: [{ id: 0, title: '' }], count: 0 } },
})
