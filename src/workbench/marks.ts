import { computed, watch } from 'vue'
import { useLoad } from '@/controls/page/useLoad'
import type { Bench } from './bench'
import { findWaiting } from './operations'

const markOf = (count = 0) => (count > 99 ? '···' : count ? String(count) : '')

/** How much waits for the user behind entries of the menu. */
export function useMarks({ authors, activeOrg }: Bench) {
  const counts = useLoad(() => findWaiting({ orgIds: activeOrg.value.orgId }))
  watch([authors, activeOrg], counts.clear, { flush: 'sync' })
  const mayDecide = () => ['业务审批', '缴费订单', '审批'].some((name) => authors.value.includes(name))
  return {
    /** By authority name; empty when nothing waits. */
    marks: computed<Record<string, string>>(() => ({
      缴费订单: markOf(counts.data?.orderCount),
      审批: markOf(counts.data?.financeCount),
    })),
    countWaiting: () => (mayDecide() ? counts.reload() : undefined),
  }
}
