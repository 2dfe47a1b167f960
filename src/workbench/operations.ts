import { operation } from '@/shell/operation'

/** What a user chose for a role: authority names as JSON text, and whether the choice is switched on. */
const choice = { workbenchText: '', opened: 0 }
export type SavedChoice = typeof choice

export const findBench = operation<{ roleId: number }>()({
  path: 'uniapp/index/benchGet',
  answer: {
    workbench: choice,
    indexbench: choice,
    enterprise: {
      hmBoardAuthor: 0,
      hmBoardItemList: '',
      salesBoardAuthor: 0,
      salesBoardItemList: '',
      eduBoardAuthor: 0,
      eduBoardItemList: '',
    },
  },
})

export const findMenuChoice = operation<{ roleId: number }>()({
  path: 'uniapp/index/workbenchGet',
  answer: { bean: choice },
})

interface ChoiceFields {
  roleId: number
  text: string
  opened: 0 | 1
}

export const saveMenuChoice = operation<ChoiceFields>()({
  path: 'uniapp/index/workbenchSave',
  session: 'whole',
  answer: {},
})

export const findBlockChoice = operation<{ roleId: number }>()({
  path: 'uniapp/index/indexbenchGet',
  answer: { bean: choice },
})

export const saveBlockChoice = operation<ChoiceFields>()({
  path: 'uniapp/index/indexbenchSave',
  answer: {},
})

/** How much waits for the user: orders to review, requests to approve. */
export const findWaiting = operation<{ orgIds: string }>()({
  path: 'uniapp/intentionStudent/countOrderVerify',
  answer: { orderCount: 0, financeCount: 0 },
})

export const findNewNotices = operation<{ orgIds: string }>()({
  path: 'uniapp/index/gonggaoList',
  answer: { gonggaoList: [{ id: 0, title: '' }] },
})

export const findNoticePage = operation<{ orgIds: string; pageNo: number; pageSize: number }>()({
  path: 'uniapp/index/gonggaoPage',
  session: 'whole',
  answer: { page: { data: [{ id: 0, title: '', createTimeStr: '' }], count: 0 } },
})

export const readNotice = operation<{ id: string }>()({
  path: 'uniapp/index/readGonggao',
  session: 'whole',
  needs: 'bean',
  answer: { bean: { title: '', createTimeStr: '', imageText: '' } },
})
