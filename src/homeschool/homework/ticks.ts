/** Whom a homework goes to: students of one class or course. */
import type { HomeworkTarget } from './operations'

export interface Group {
  id: number
  name: string
  classId: number
  students: HomeworkTarget[]
}

/** The ticked students by the group they were ticked in; a group without students may be ticked as well. */
export type Ticks = Record<number, number[]>

/** Groups of one name count as one. */
export function tickGroup(groups: Group[], ticks: Ticks, { id, name }: Group): Ticks {
  if (ticks[id]) return {}
  const same = groups.filter((group) => group.name === name)
  return Object.fromEntries(same.map(({ id, students }) => [id, students.map((one) => one.student_id)]))
}

export function tickStudent(ticks: Ticks, group: number, student: number): Ticks {
  const was = ticks[group] ?? []
  const now = was.includes(student) ? was.filter((id) => id !== student) : [...was, student]
  return now.length ? { [group]: now } : {}
}

export interface Chosen {
  targets: HomeworkTarget[]
  name: string
  classId: number
}

/**
 * Nothing when nobody is ticked. A ticked group without students is a choice, if an empty one. Who is in two groups of one
 * name gets the homework once.
 */
export function chosenOf(groups: Group[], ticks: Ticks): Chosen | undefined {
  const ticked = groups.filter(({ id }) => ticks[id])
  const last = ticked.at(-1)
  if (!last) return undefined
  const students = ticked.flatMap((group) =>
    group.students.filter(({ student_id }) => ticks[group.id]!.includes(student_id)),
  )
  const targets = [...new Map(students.map((one) => [one.student_id, one])).values()]
  return { targets, name: last.name, classId: last.classId }
}
