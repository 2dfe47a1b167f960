/** The campuses that a page works with. */
import { ref } from 'vue'
import { offers, usePage } from '@/platform/page'
import { $getActiveOrg, $getActiveOrgId, currentUser, type ActiveOrg } from '@/shell/session'

/** The stored campuses, or some of them. A headmaster may have chosen one where he does not work himself. */
export function storedOrg(ids = $getActiveOrgId()): ActiveOrg {
  const { orgs = [], masterOrgs = [] } = currentUser() ?? {}
  return $getActiveOrg(ids, [...orgs, ...masterOrgs])
}

/** The campuses that a page begins with: those of the page beneath when it has any, else the stored ones. */
export function startingOrg(): ActiveOrg {
  const beneath = usePage().$beforePage()
  const given = beneath?.getTheActiveOrg?.() ?? beneath?.activeOrg
  return given?.orgId ? { ...given } : storedOrg()
}

export function useActiveOrg(first = startingOrg()) {
  const activeOrg = ref(first)
  return {
    activeOrg,
    /** For the page's `defineExpose`. */
    offers: offers({ activeOrg, getTheActiveOrg: () => ({ ...activeOrg.value }) }),
  }
}
