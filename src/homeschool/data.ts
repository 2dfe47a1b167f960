/** What other areas use of the comments. */
export { findRates } from './comments/operations'
