/** Every page of the app: each area has its own table. The first page of the first area is the entry page. */
import aftersale from './aftersale/pages'
import customers from './customers/pages'
import finance from './finance/pages'
import homeschool from './homeschool/pages'
import marketing from './marketing/pages'
import office from './office/pages'
import orders from './orders/pages'
import pay from './pay/pages'
import payments from './payments/pages'
import type { Route } from './platform/pageStack'
import reports from './reports/pages'
import shell from './shell/pages'
import stock from './stock/pages'
import teaching from './teaching/pages'
import workbench from './workbench/pages'

export const pageTable: readonly Route[] = [
  ...workbench,
  ...shell,
  ...customers,
  ...orders,
  ...payments,
  ...aftersale,
  ...teaching,
  ...finance,
  ...homeschool,
  ...stock,
  ...reports,
  ...office,
  ...pay,
  ...marketing,
]
