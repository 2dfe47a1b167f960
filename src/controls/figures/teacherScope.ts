/** Whose lessons a board of figures is about: everybody's, or one teacher's. */
import { computed, ref } from 'vue'
import { currentUser } from '@/shell/session'
import type { StaffMember } from '../operations'
import { pickStaff } from '../pickers/pickStaff'

interface TeacherSettings {
  /** What a teacher is called here. */
  role: string
  /** The user's own lessons, which he cannot change. */
  isOwn?: boolean
}

export function useTeacherScope({ role, isOwn = false }: TeacherSettings) {
  const { userId, trueName } = currentUser()!
  /** Whom the user chose last; he may look at all teachers again meanwhile. */
  const teacher = ref<StaffMember>(isOwn ? { userId, trueName } : { userId: 0, trueName: '' })
  const isAll = ref(!isOwn)

  /** Gives whether the user chose somebody. */
  async function choose(campuses: string): Promise<boolean> {
    const before = teacher.value.userId ? [teacher.value] : []
    const chosen = await pickStaff(role, before, {
      campuses,
      objection: ([one]) => (one?.userId ? undefined : `必须选择${role}`),
    })
    if (!chosen?.[0]) return false
    teacher.value = chosen[0]
    isAll.value = false
    return true
  }

  return {
    role,
    teacher,
    isAll,
    choose,
    /** As operations take it: nothing for all teachers. */
    coachmanId: computed(() => (isAll.value ? ('' as const) : teacher.value.userId)),
  }
}

export type TeacherScope = ReturnType<typeof useTeacherScope>
