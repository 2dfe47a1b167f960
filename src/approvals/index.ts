/** The blocks of a request that others decide on. Whoever needs only data takes it from `data.ts`. */
export { default as ApproveSet } from './flow/approveSet.vue'
export { default as ApproveView } from './flow/approveView.vue'
export { default as RemarkPanel } from './flow/RemarkPanel.vue'
export { default as TvlApply } from './flow/tvlApply.vue'
export { default as WxApply } from './flow/wxApply.vue'
export { default as WxFlowPath } from './flow/wxFlowPath.vue'
