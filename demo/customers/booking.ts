/** The booking of trial lessons. */
import dayjs from 'dayjs'
import * as booking from '../../src/customers/appointmentclass/operations'
import { pageOf, qrPicture, Refused, reply, type School } from '../school'
import type { Staff } from '../shell/records'
import { capacityOf, describeLesson, placeOf, waiting } from '../teaching/lessons'
import { customerOf } from './record'

type Described = ReturnType<typeof describeLesson> & { lesson: number }

/** Lessons still to come at the customer's campus, from Monday to Sunday of this week (0) or the next (1). */
function lessonsOf(school: School, user: Staff, week: number): Described[] {
  const customer = school.customers.find(({ id }) => id === school.guests.get(user.userId))
  const today = dayjs().startOf('day')
  const monday = today.subtract((today.day() + 6) % 7, 'day').add(week, 'week')
  return school.lessons
    .filter(({ closed, orgId }) => !closed && (!customer || orgId === customer.org_id))
    .filter(({ startTime }) => {
      const start = dayjs(startTime)
      return start > dayjs() && start >= monday && start < monday.add(1, 'week')
    })
    .map((lesson) => ({ lesson: lesson.id, ...describeLesson(school, lesson) }))
    .sort(
      (a, b) => a.date_summary.localeCompare(b.date_summary) || a.time_summary.localeCompare(b.time_summary),
    )
}

/** The fields that each step of a booking fills. */
const steps = {
  course: ['course_id', 'course_name'],
  week: ['date_summary', 'day_summary'],
  timeRange: ['time_range', 'time_range_summary', 'time_summary'],
  teacher: ['teacher_id', 'teacher_name'],
} as const

/** What a step offers among some lessons, each choice once. */
function choicesIn(lessons: Described[], step: keyof typeof steps) {
  const rows = lessons.map((lesson) => Object.fromEntries(steps[step].map((field) => [field, lesson[field]])))
  return [...new Map(rows.map((row) => [JSON.stringify(row), row])).values()]
}

/** Whether a lesson is among those that the choices made so far leave. */
const fits = (lesson: Described, fields: Partial<Record<keyof Described, string>>) =>
  (['course_id', 'date_summary', 'time_summary', 'teacher_id'] as const).every(
    (field) => [undefined, '', '0'].includes(fields[field]) || String(lesson[field]) === fields[field],
  )

export default [
  reply(booking.findTrialCourses, ({ school, fields, user }) => {
    const customer = customerOf(school, fields.student_id)
    school.guests.set(user.userId, customer.id)
    const voucher = { id: customer.id * 10, sncode: `TY${customer.id}` }
    return {
      courseList: choicesIn(lessonsOf(school, user, 0), 'course'),
      // Who is on the mini program has been given a voucher there.
      myCoupon: customer.sid && customer.studentType < 2 ? voucher : undefined,
    }
  }),
  reply(booking.findLessonChoices, ({ school, fields, user }) => {
    const lessons = lessonsOf(school, user, Number(fields.time_index)).filter((one) => fits(one, fields))
    return { list: choicesIn(lessons, fields.query as keyof typeof steps) }
  }),
  reply(booking.findLesson, ({ school, fields, user }) => {
    const found = [...lessonsOf(school, user, 0), ...lessonsOf(school, user, 1)].find((one) =>
      fits(one, fields),
    )
    if (!found) throw new Refused('该课程已取消，请重新选择')
    const lesson = school.lessons.find(({ id }) => id === found.lesson)!
    return {
      count: lesson.places.length,
      courseSchedule: { id: found.lesson, class_capacity: capacityOf(lesson) },
    }
  }),
  reply(booking.bookLesson, ({ school, fields }) => {
    const customer = customerOf(school, fields.student_id)
    const lesson = school.lessons.find(({ id }) => id === Number(fields.schedule_id))
    if (!lesson) throw new Refused('该课程已取消，请重新选择')
    if (placeOf(lesson, customer.id)) throw new Refused('该学员已预约本节课')
    lesson.places.push({ ...waiting(customer.id), trial: true })
    // Who books a trial lesson is no raw lead any more.
    customer.studentType ||= 1
    return {}
  }),
  reply(booking.makeVoucherCode, ({ fields }) => ({ codeurl: qrPicture(fields.sncode) })),
  reply(booking.findBookings, ({ school, fields }) => {
    const booked = school.lessons
      .filter((lesson) => placeOf(lesson, Number(fields.studentId))?.trial)
      .map((lesson) => describeLesson(school, lesson))
    return { page: pageOf(booked, fields.pageNo, fields.pageSize) }
  }),
]
