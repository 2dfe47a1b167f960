/** What every page of totals stands on: campuses and a period, and the figures asked for them. */
import { computed, ref, watch } from 'vue'
import { periodFrom, type Period } from '@/controls/periods'
import { useLoad } from '@/controls/useLoad'
import { startingOrg } from '@/controls/useOrgList'
import { offers, usePage } from '@/platform/page'
import { onChangedData } from '@/shell/changedData'
import type { Asked } from '../record/operations'

/** The figures of a former choice go at once: nobody is to take them for those of the new one. */
export function useTotals<A>(load: (asked: Asked) => Promise<A>) {
  const activeOrg = ref(startingOrg())
  const period = ref(periodFrom(usePage().query))
  const asked = computed<Asked>(() => ({ ...period.value, orgIds: activeOrg.value.orgId }))
  const figures = useLoad(() => load(asked.value))

  function restart() {
    figures.clear()
    void figures.reload()
  }
  watch(asked, restart, { immediate: true, flush: 'sync' })
  onChangedData({ order: true, voucher: true }, figures.reload)

  return {
    activeOrg,
    period,
    asked,
    figures,
    restart,
    /** For the page's `defineExpose`. */
    offers: offers({ activeOrg, getTheActiveOrg: () => ({ ...activeOrg.value }) }),
  }
}

export type Totals<A = unknown> = ReturnType<typeof useTotals<A>>

/** A period as the totals hand it on. */
export const periodQuery = ({ tabnum, date1, date2 }: Period) => ({
  tabnum,
  ...(tabnum === 4 && { date1, date2 }),
})
