/** What other areas use of the orders: the record, its content and how its lines are reckoned. */
export * from './record/content'
export * from './record/courseLine'
export * from './record/lines'
export { eduOrder, findEduOrder, payRecord, type EduOrder, type PayRecord } from './record/operations'
