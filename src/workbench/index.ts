/** Parts of the sample workbench that other sample pages have too. */
export { default as SampleSheet } from './index2/SampleSheet.vue'
export { default as SampleFilterSheet } from './index2/FilterSheet.vue'
