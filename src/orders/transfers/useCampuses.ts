import { ref } from 'vue'
import { ignoreFailure } from '@/shell/operation'
import { currentUser, type CampusRecord } from '@/shell/session'
import { findAllCampuses } from '../building/operations'

/** Every campus of the school group; only the user's own until, or unless, the server tells them. */
export function useCampuses(wanted: Parameters<typeof findAllCampuses>[0] = {}) {
  const campuses = ref<CampusRecord[]>(currentUser()?.orgs ?? [])
  void findAllCampuses(wanted).then(({ contentList }) => (campuses.value = contentList), ignoreFailure)
  return campuses
}
