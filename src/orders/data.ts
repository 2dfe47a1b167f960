/** What other areas use of the orders: the record, its content and how its lines are reckoned. */
export * from './record/codes'
export * from './record/content'
export * from './record/courseLine'
export * from './record/facts'
export * from './record/lines'
export * from './record/prepayments'
export {
  eduOrder,
  findEduOrder,
  findFormalOrder,
  payRecord,
  type EduOrder,
  type OutSettlement,
  type PayRecord,
  type Transferred,
} from './record/operations'
