/** What other areas use of the boards: their figures, by name. */
export { findKeyFigures } from './boards/operations'
