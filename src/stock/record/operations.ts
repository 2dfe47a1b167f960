/** What lies in the warehouses. */
import { maybe, operation } from '@/shell/operation'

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
      total_amount: maybe(0),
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
