/** What other areas may use of this one. */
export { bareForm, loadForm, parseFields, type Form } from './forms/definition'
export { withAnswers, wrongAnswer, type FormField } from './forms/fields'
export { default as FormFields } from './forms/FormFields.vue'
export { default as GrowSelfForm } from './forms/growSelfForm.vue'
export { default as OnlyForm } from './forms/onlyForm.vue'
export { findFormPage, findGrowthForm } from './forms/operations'
export { default as SelfForm } from './forms/selfForm.vue'
