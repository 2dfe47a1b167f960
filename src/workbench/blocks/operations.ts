import { studentRow, type StudentSearchFilter } from '@/customers/data'
import { operation } from '@/shell/operation'

/** The customers who brought in the most others. */
export const findTopReferrers = operation<{ orgIds: string }>()({
  path: 'uniapp/suonaStudent/listByTop3',
  answer: { list: [{ id: 0, name: '', avatarUrl: '', orgName: '', introducerSum: 0 }] },
})

interface FollowedQuery extends StudentSearchFilter {
  orgId: string
  tab2num: number
  /** How the rows are sorted; what a code means depends on the tab. */
  chnum: number
  /** 0 all, 1 the user is their main owner, 2 the user follows them. */
  followSelected: number
  searchInput: string
  pageNo: number
  pageSize: 10
}

export const findFollowedStudents = operation<FollowedQuery>()({
  path: 'uniapp/index/myFormalStudentList',
  answer: {
    page: { page: 0, data: [studentRow], count: 0 },
    count0: 0,
    count1: 0,
    count2: 0,
    count3: 0,
    count4: 0,
  },
})

interface StockQuery {
  orgids: string
  /** 0: each format has a line of its own. */
  duoGuiGeIndex: number
  productNameSearch: string
  isInitData: true
  isGroupWarehouse: 0
}

const stockLines = {
  data: [
    {
      product_name: '',
      product_format: '',
      checkOutAmount: 0,
      total_amount: undefined as number | null | undefined,
    },
  ],
}
export type StockLine = (typeof stockLines)['data'][number]

export const findStock = operation<StockQuery>()({
  path: 'uniapp/stockNew/countShopLib',
  answer: stockLines,
})
/** What sales took out of stock: negative amounts. */
export const findStockSold = operation<StockQuery>()({
  path: 'uniapp/stockNew/countShopLibSale',
  answer: stockLines,
})
