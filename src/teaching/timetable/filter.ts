/** What the timetable of some campuses is narrowed to. */
import type { ActiveOrg } from '@/shell/session'

/** A class or a course that has been met in an answer. */
export interface FilterRow {
  id: number
  name: string
  /** Who teaches it. */
  note: string
}

export const everyTeacher = { id: 0, name: '全部上课老师/其他上课老师' }

export interface TimetableChoice {
  org: ActiveOrg
  teacher: { id: number; name: string }
  /** By id; none stands for all. */
  classes: number[]
  courses: number[]
}

/** The rows met so far, with those of a newer answer. */
export function gather(known: FilterRow[], met: FilterRow[]): FilterRow[] {
  const ids = new Set(known.map(({ id }) => id))
  return [...known, ...met.filter(({ id }) => !ids.has(id) && ids.add(id))]
}

/** How the server reads a choice. */
export const idsOf = (chosen: number[]) => chosen.join(',') || '0'

export function wordsFor(chosen: number[], rows: FilterRow[], several: string, all: string): string {
  if (chosen.length !== 1) return chosen.length ? several : all
  return rows.find(({ id }) => id === chosen[0])?.name ?? several
}
