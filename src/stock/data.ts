/** What other areas use of the stock. */
export { findStock, findStockSold, type StockLine } from './record/operations'
export { groupGoods, soldText, stockText, type AmountText, type GoodsGroup } from './record/shelf'
