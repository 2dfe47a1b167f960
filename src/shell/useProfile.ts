import { computed, shallowRef } from 'vue'
import { findProfile } from './operations'
import { currentUser } from './session'

/** The user's own staff record. */
export function useProfile() {
  const profile = shallowRef<Awaited<ReturnType<typeof findProfile>>>()
  return {
    profile,
    /** The first role's, not the active one's. */
    roleName: computed(() => (profile.value ? (currentUser()?.roles?.[0]?.roleName ?? '') : '')),
    entryDate: computed(() => profile.value?.sysUser.jobDate.slice(0, 10) ?? ''),
    load: async () => void (profile.value = await findProfile({})),
  }
}
