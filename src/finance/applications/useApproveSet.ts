import { ref } from 'vue'
import { newest } from '@/platform/turns'
import { tellFailure } from '@/shell/operation'
import { findApproveSet } from './operations'

/** Who decides depends on what is applied for. After a change nothing can be sent until the server has told. */
export function useApproveSet() {
  const approveId = ref<number>()
  const latest = newest()
  async function findFor(formTypeName: string) {
    approveId.value = undefined
    const found = await latest(findApproveSet({ formTypeName }, { loading: true })).catch(
      tellFailure({ title: '错误提示' }),
    )
    if (found) approveId.value = found.approveId
  }
  return {
    approveId,
    findFor,
    check: () => (approveId.value === undefined ? '审批设置尚未加载，请重新选择类型' : undefined),
  }
}
