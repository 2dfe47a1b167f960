/** The forms that a school designs itself, for other areas. Whoever needs only data takes it from `data.ts`. */
export { default as FormFields } from './FormFields.vue'
export { default as GrowSelfForm } from './growSelfForm.vue'
export { default as OnlyForm } from './onlyForm.vue'
export { default as SelfForm } from './selfForm.vue'
