/** What other areas use of marketing. */
export { answersIn } from './record/buyerForm'
