import { operation } from '@/shell/operation'

export const findVisit = operation<{ id: string }>()({
  path: 'uniapp/studentFollow/openAdd',
  session: 'whole',
  needs: 'customermarketFollow',
  answer: {
    customermarketFollow: {
      communication: '',
      followStage: '',
      visitRecordMsg: '',
      /** JSON text of picture paths. */
      visitRecordImgs: '',
      /** 0 none, 1 at `nextFollowTime`, 2 still open. */
      nextFollow: 0,
      nextFollowTime: '',
    },
  },
})

export type Visit = Awaited<ReturnType<typeof findVisit>>['customermarketFollow']

/** What was not chosen is left out. */
export const saveVisit = operation<
  Partial<Omit<Visit, 'visitRecordImgs'>> & {
    studentId: string | undefined
    id?: string
    visitRecordMsg: string
    visitRecordImgs: string[]
  }
>()({
  path: 'uniapp/studentFollow/add',
  session: 'whole',
  answer: {},
})
