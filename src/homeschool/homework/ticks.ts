/** Whom a homework goes to: students of one class or course. */
import type { HomeworkTarget } from './operations'

export interface Group {
  id: number
  name: string
  classId: number
  /** The campus of the class, where the server tells it. */
  orgId: number
  orgName: string
  students: HomeworkTarget[]
}

/** The ticked students, all of one group. A group without students may be ticked as well. */
export interface Ticks {
  group: number
  students: number[]
}

/** Ticks a group with all its students, or takes the tick away. */
export const tickGroup = (ticks: Ticks | undefined, { id, students }: Group): Ticks | undefined =>
  ticks?.group === id ? undefined : { group: id, students: students.map((one) => one.student_id) }

export function tickStudent(ticks: Ticks | undefined, group: number, student: number): Ticks | undefined {
  const was = ticks?.group === group ? ticks.students : []
  const students = was.includes(student) ? was.filter((id) => id !== student) : [...was, student]
  return students.length ? { group, students } : undefined
}

export interface Chosen {
  group: Group
  targets: HomeworkTarget[]
}

/** Nothing when nobody is ticked. A ticked group without students is a choice, if an empty one. */
export function chosenOf(groups: Group[], ticks: Ticks | undefined): Chosen | undefined {
  const group = groups.find(({ id }) => id === ticks?.group)
  if (!group || !ticks) return undefined
  return { group, targets: group.students.filter(({ student_id }) => ticks.students.includes(student_id)) }
}
