/** What the timetable of some campuses is narrowed to. */
import type { Choice } from '@/controls/pickers/pickRow'
import type { ActiveOrg } from '@/shell/session'

/** Whoever holds lessons, where the user may choose among them. */
export const everybody = { id: -1, name: '' }

export interface TimetableChoice {
  org: ActiveOrg
  teacher: { id: number; name: string }
  /** None stands for all. */
  classes: Choice[]
  courses: Choice[]
}

export const kinds = {
  classes: ['班级', '全部班级', '多个班级'],
  courses: ['课程', '全部课程', '多个课程'],
} as const
export type Kind = keyof typeof kinds

export function wordsFor(choice: TimetableChoice, kind: Kind): string {
  const [first, second] = choice[kind]
  return second ? kinds[kind][2] : (first?.name ?? kinds[kind][1])
}

/** What a choice leaves of the whole timetable, as the user reads it. */
export const narrowedTo = (choice: TimetableChoice, whole: TimetableChoice) => [
  ...(choice.org.orgId === whole.org.orgId ? [] : [choice.org.orgName]),
  ...(choice.teacher.id ? [choice.teacher.name] : []),
  ...(['classes', 'courses'] as const).flatMap((kind) => (choice[kind].length ? wordsFor(choice, kind) : [])),
]

/** The classes or courses met so far, with those of a newer answer. */
export function gather(known: Choice[], met: Choice[]): Choice[] {
  const ids = new Set(known.map(({ id }) => id))
  return [...known, ...met.filter(({ id }) => !ids.has(id) && ids.add(id))]
}

/** How the server reads a choice. */
export const idsOf = (chosen: Choice[]) => chosen.map(({ id }) => id).join(',') || '0'
