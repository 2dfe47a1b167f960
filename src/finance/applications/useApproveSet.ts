import { ref, watch } from 'vue'
import { newest } from '@/platform/turns'
import { tellFailure } from '@/shell/operation'
import { findApproveSet } from './operations'

/** Who decides depends on what is applied for. Until the server has told, nothing can be sent. */
export function useApproveSet(formTypeName: () => string) {
  const approveId = ref<number>()
  const latest = newest()
  watch(formTypeName, async (name) => {
    approveId.value = undefined
    const found = await latest(findApproveSet({ formTypeName: name }, { loading: true })).catch(
      tellFailure({ title: '错误提示' }),
    )
    if (found) approveId.value = found.approveId
  })
  return {
    approveId,
    check: () => (approveId.value === undefined ? '审批设置尚未加载，请重新选择类型' : undefined),
  }
}
