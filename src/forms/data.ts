/** What other areas use of the forms besides their components. */
export { bareForm, loadForm, parseFields, type Form } from './definition'
export { answerText, withAnswers, wrongAnswer, type FormField } from './fields'
export { findFormPage, findGrowthForm } from './operations'
