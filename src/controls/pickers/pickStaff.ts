/** Asks for members of staff by what they are to the page: "跟进人", "上课老师". */
import type { Ref } from 'vue'
import type { StaffMember } from '../operations'
import { showPicker } from './showPicker'

export interface StaffChoice {
  /** Whose staff are offered: campus ids joined by ",". Those of the stored campuses without any. */
  campuses?: string
  several?: boolean
  /** A first row that stands for somebody else, with the id 0: "全部". */
  first?: string
  /** Why a choice cannot be taken. The user is told, and may choose another. */
  objection?: (chosen: StaffMember[]) => string | undefined
  /** Saves the choice before the picker closes; it stays open when that gives false. */
  take?: (chosen: StaffMember[]) => Promise<boolean>
  /** The search text, where it outlives the picker. */
  search?: Ref<string>
}

/** Gives everyone chosen, which may be nobody; nothing when the user left the picker. */
export const pickStaff = (role: string, chosen: readonly StaffMember[] = [], choice: StaffChoice = {}) =>
  showPicker(() => import('./followUserExpand.vue'), { role, chosen, ...choice })
