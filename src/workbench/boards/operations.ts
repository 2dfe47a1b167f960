import type { Period } from '@/controls/figures/periods'
import { operation } from '@/shell/operation'

/** Boards ask for figures by name; the names are the server's. */
type Figures = Record<string, unknown>

interface Campuses {
  orgIds: string
}
interface Choice extends Campuses {
  /** Names of figures. */
  options: string[]
}

const period = { beginDateStr: '', endDateStr: '' }

export const findTerms = operation<{ keyWord: string }>()({
  path: 'uniapp/nounExplanation/findNounExplanationList',
  flag: 'errcode',
  answer: { data: [{ title: '', content: '' }] },
})

/** The figures that the user removed from each of the two own boards. */
export const findHiddenFigures = operation<Campuses & { renew: 0 | 1 }>()({
  path: 'uniapp/headmaster/boxOfEduBoard',
  answer: { salesList: [''], eduList: [''] },
})

/** Keeps what `options` names as the removed ones. */
export const saveHiddenSalesFigures = operation<Choice>()({
  path: 'uniapp/headmaster/addSalesBoard',
  answer: { list: [''] },
})
export const saveHiddenTeachingFigures = operation<Choice>()({
  path: 'uniapp/headmaster/addEduBoard',
  answer: { list: [''] },
})

interface OwnFigureFields extends Campuses, Period {
  athors: string
  market: 0 | 1
  renew: 0 | 1
  /** Sales figures, answered under their names with "0" added. */
  options0: string[]
  /** Teaching figures, answered under their names with "1" added. */
  options1: string[]
}

export const findOwnFigures = operation<OwnFigureFields>()({
  path: 'uniapp/index/myStudentBoard',
  answer: { bean: period as typeof period & Figures },
})

/** The names of the figures that the user keeps an eye on. */
export const findKeyChoice = operation<Campuses>()({
  path: 'uniapp/headmaster/board',
  answer: { list: [''] },
})

export const saveKeyChoice = operation<Choice>()({
  path: 'uniapp/headmaster/addMyBoard',
  answer: { list: [''] },
})

export const findKeyFigures = operation<Choice & Period & { tab?: 0 }>()({
  path: 'uniapp/headmaster/queryData2Board',
  answer: period as typeof period & Figures,
})

/** Figures of the period under "0", and of the day before under "-1". */
const groupQuery = (group: string) =>
  operation<Choice & Period>()({
    path: `uniapp/headmaster/queryData2BoardBy${group}`,
    answer: { ...period, '0': {} as Figures, '-1': {} as Figures },
  })

export const findGroupFigures = {
  销售: groupQuery('Sales'),
  教务: groupQuery('Education'),
  线上: groupQuery('Online'),
  财务: groupQuery('Finance'),
}
