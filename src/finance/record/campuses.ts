import { currentUser, roleCampuses, type ActiveOrg, type CampusRecord } from '@/shell/session'

/** All campuses that the user has to do with: a headmaster may choose some that he does not work at, and the other way round. */
export const knownCampuses = (): CampusRecord[] => [...(currentUser()?.orgs ?? []), ...roleCampuses()]

/** Exactly this campus, whether it is known here or not: money of another must never stand under its name. */
export const campusSelection = (orgId: string): ActiveOrg => ({
  orgId,
  orgName: knownCampuses().find((one) => String(one.orgId) === orgId)?.orgName ?? '',
})
