/** What other areas may use of this one. */
export { bareForm, loadForm, parseFields, type Form } from './definition'
export { withAnswers, wrongAnswer, type FormField } from './fields'
export { default as FormFields } from './FormFields.vue'
export { default as GrowSelfForm } from './growSelfForm.vue'
export { default as OnlyForm } from './onlyForm.vue'
export { findFormPage, findGrowthForm } from './operations'
export { default as SelfForm } from './selfForm.vue'
