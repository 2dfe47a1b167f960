/** The orders of some campuses, by how their review stands. */
import { ref } from 'vue'
import type { Period } from '@/controls/figures/periods'
import { useOrgList } from '@/controls/lists/useOrgList'
import { offers } from '@/platform/page'
import { onChangedData } from '@/shell/changedData'
import { currentUser, type ActiveOrg } from '@/shell/session'
import type { OrderPageFields, OrderRow } from './operations'
import { readRow } from './orderRow'

/** All campuses of the user, as one choice. */
export const allOrgs = (): ActiveOrg => ({
  orgId: (currentUser()?.orgs ?? []).map(({ orgId }) => orgId).join(','),
  orgName: '全部校区',
})

export function useOrders<A extends { page: { data: OrderRow[] } }>({
  find,
  org,
  period: firstPeriod,
  first = 0,
}: {
  find: (fields: OrderPageFields, period: Period) => Promise<A>
  /** The campuses to begin with; the stored ones unless they are given. */
  org?: ActiveOrg
  /** The period to begin with, where the list has one. */
  period?: () => Period
  /** The tab to begin with. */
  first?: number
}) {
  const tab = ref(first)
  const orders = useOrgList({
    org,
    period: firstPeriod,
    onlySearched: true,
    query: ({ orgIds, text, period }) => ({ period, orgIds, tab: tab.value, studentName: text }),
    load: ({ period, ...query }, pageNo) => find({ ...query, pageNo, pageSize: 10 }, period),
    rows: ({ page }) => page.data.map(readRow),
    key: ({ id }) => id,
  })

  function choose(code: number) {
    if (code === tab.value) return
    tab.value = code
    void orders.restart()
  }

  onChangedData({ order: true }, orders.list.renew)
  void orders.restart()

  return {
    orders,
    tab,
    choose,
    /** For the page's `defineExpose`. */
    offers: { ...orders.offers, ...offers({ startPullDownRefresh: orders.list.reload }) },
  }
}
