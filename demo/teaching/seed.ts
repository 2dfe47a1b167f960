import { pick, times } from '../made'
import type { Customer } from '../customers/records'
import type { Seeds } from '../school'
import { campuses } from '../shell/seed'
import { time } from '../time'
import type { Classroom, Course, Lesson } from './records'

const courses: Course[] = [
  { id: 51, name: '创意美术' },
  { id: 52, name: '少儿篮球' },
  { id: 53, name: '趣味编程' },
]

function makeClasses(customers: Customer[]): Classroom[] {
  const students = customers.filter(({ studentType }) => studentType === 2)
  return courses.flatMap((course, place) =>
    campuses.map((campus, row) => ({
      id: 61 + place * 3 + row,
      name: `${course.name}${row + 1}班`,
      courseId: course.id,
      teacherId: row === 0 ? 23 : 32 + place * 2,
      orgId: campus.orgId,
      studentIds: students
        .filter(({ org_id }, at) => org_id === campus.orgId && at % 3 === place)
        .map(({ id }) => id),
    })),
  )
}

const hours = [
  ['09:00', '10:30'],
  ['10:40', '12:10'],
  ['14:00', '15:30'],
  ['16:30', '18:00'],
  ['18:30', '20:00'],
] as const

/** Each student misses a lesson now and then. */
const awayFrom = (studentIds: number[], day: number) =>
  Object.fromEntries(
    studentIds.filter((id) => (id + day) % 9 === 0).map((id) => [id, pick([1, 2, 3] as const, id - day)]),
  )

/** Lessons from four weeks ago to a week ahead: each class meets every other day, and today all do. */
function makeLessons(classes: Classroom[]): Lesson[] {
  const days = times(36, (place) => place - 28)
  return days.flatMap((day) =>
    classes.flatMap((room, place): Lesson[] => {
      if (day && (day + 7 + place) % 2) return []
      const [start, end] = pick(hours, place)
      const finished = day < 0
      return [
        {
          id: 7001 + (day + 7) * 20 + place,
          classId: room.id,
          startTime: time(day, start),
          endTime: time(day, end),
          attended: finished ? room.studentIds : [],
          away: finished ? awayFrom(room.studentIds, day) : {},
          finished,
        },
      ]
    }),
  )
}

export default {
  courses: () => courses,
  classes: ({ customers }) => (customers.length ? makeClasses(customers) : []),
  lessons: ({ classes }) => makeLessons(classes),
} satisfies Seeds
