/** What the timetable of some campuses is narrowed to. */
import type { Choice } from '@/controls/pickers/pickRow'
import type { ActiveOrg } from '@/shell/session'

export const everyTeacher = { id: 0, name: '全部上课老师/其他上课老师' }

export interface TimetableChoice {
  org: ActiveOrg
  teacher: { id: number; name: string }
  /** None stands for all. */
  classes: Choice[]
  courses: Choice[]
}

/** The classes or courses met so far, with those of a newer answer. */
export function gather(known: Choice[], met: Choice[]): Choice[] {
  const ids = new Set(known.map(({ id }) => id))
  return [...known, ...met.filter(({ id }) => !ids.has(id) && ids.add(id))]
}

/** How the server reads a choice. */
export const idsOf = (chosen: Choice[]) => chosen.map(({ id }) => id).join(',') || '0'
