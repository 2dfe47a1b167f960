/** What other areas use of the stock. */
export { findStock, findStockSold, type StockLine } from './record/operations'
