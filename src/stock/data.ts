/** What other areas use of the stock. */
export { findStock, findStockSold, type ShelfRow } from './record/operations'
export { groupGoods, soldText, stockText, type AmountText, type GoodsGroup } from './record/shelf'
