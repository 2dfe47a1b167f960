/** Parts of the sample workbench that other sample pages have too. */
export { default as SampleStaffSheet } from './index2/CampusSheet.vue'
export { default as SampleFilterSheet } from './index2/FilterSheet.vue'
