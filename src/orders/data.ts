/** What other areas use of the orders: the record, its content and how its lines are reckoned. */
export * from './record/codes'
export * from './record/content'
export * from './record/courseLine'
export * from './record/lines'
export {
  eduOrder,
  findEduOrder,
  payRecord,
  type EduOrder,
  type OutSettlement,
  type PayRecord,
  type Transferred,
} from './record/operations'
