/** What lessons earn those who hold them, as their rolls were called. */
import { accMul } from '../../src/shell/numbers'
import { sumOf, type School } from '../school'
import { attendeesOf, describeLesson } from '../teaching/lessons'
import type { Lesson } from '../teaching/records'

const [perHour, perStudent] = [80, 10]

/** Whoever teaches away from the campus is paid once he has signed in there. */
const signinFor = ({ signins }: School, { id, teacherId }: Lesson) =>
  signins.find(({ lessonId, userId }) => lessonId === id && userId === teacherId)

function payOf(school: School, lesson: Lesson): number {
  if (!lesson.finished || (lesson.locationId && !signinFor(school, lesson))) return 0
  return accMul(lesson.hours, perHour) + perStudent * attendeesOf(lesson).length
}

export interface PaidFor {
  orgIds: number[]
  /** 0: all teachers. */
  teacherId: number
}

/** The lessons held in a month, by campus and teacher. */
export const heldIn = ({ lessons }: School, month: string, { orgIds, teacherId }: PaidFor) =>
  lessons.filter(
    (one) =>
      one.finished &&
      one.startTime.startsWith(month) &&
      orgIds.includes(one.orgId) &&
      (!teacherId || one.teacherId === teacherId),
  )

export const payFor = (school: School, lessons: Lesson[]) =>
  sumOf(lessons.map((lesson) => payOf(school, lesson)))

function describe(school: School, lesson: Lesson) {
  const place = school.locations.find(({ id }) => id === lesson.locationId)
  const signin = signinFor(school, lesson)
  const appeal = school.payAppeals.find(({ lessonId }) => lessonId === lesson.id)
  return {
    ...describeLesson(school, lesson),
    id: lesson.id,
    schedule_id: lesson.id,
    adress: place?.address,
    class_pay: payOf(school, lesson).toFixed(2),
    class_pay_type: place && !signin ? 5 : lesson.classId ? 1 : 0,
    signId: signin?.id,
    signStatus: 0,
    signTime: signin?.time,
    signLocation: signin?.address,
    ...(signin && signin.distance > 200 && { distance_state: -1, distance: signin.distance }),
    complaint_status: appeal ? (appeal.reply ? 2 : 1) : 0,
    complaint_content: appeal?.content,
    complaint_time: appeal?.time,
    reply_content: appeal?.reply?.content,
    reply_time: appeal?.reply?.time,
  }
}

/** Lessons day by day, each by itself and with its pay. */
export function payDays(school: School, lessons: Lesson[]) {
  const days = [...new Set(lessons.map(({ startTime }) => startTime.slice(0, 10)))].sort()
  const of = (day: string) =>
    lessons
      .filter(({ startTime }) => startTime.startsWith(day))
      .sort((a, b) => a.startTime.localeCompare(b.startTime))
  return {
    data: days.map((name) => ({ name, value: of(name).map((lesson) => describe(school, lesson)) })),
    dateList: days,
    allClassPay: payFor(school, lessons),
    allClassCount: lessons.length,
  }
}
