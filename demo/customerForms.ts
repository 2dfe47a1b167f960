/** What the forms of a customer search for, and the booking of trial lessons. */
import dayjs from 'dayjs'
import * as booking from '../src/customers/appointmentclass/operations'
import * as forms from '../src/customers/forms/operations'
import { customerOf } from './customers'
import type { Lesson } from './records'
import { pageOf, Refused, reply, type School } from './school'

/** The names in use among the customers of some campuses, with an id each. */
function namesIn({ customers }: School, field: 'campus' | 'community', { orgIds, searchData }: Search) {
  const campuses = orgIds.split(',').map(Number)
  const names = new Set(
    customers.filter(({ org_id }) => !orgIds || campuses.includes(org_id)).map((one) => one[field]),
  )
  return [...names]
    .filter((name) => name && name.includes(searchData))
    .map((name, place) => ({ id: place + 1, name }))
}

interface Search {
  orgIds: string
  searchData: string
}

const capacity = 6

/** A lesson as the steps of a booking name it. */
function describe(school: School, { id, classId, startTime, endTime }: Lesson) {
  const room = school.classes.find((one) => one.id === classId)!
  const start = dayjs(startTime)
  const part = start.hour() < 12 ? '上午' : start.hour() < 18 ? '下午' : '晚上'
  const hours = `${start.format('HH:mm')}-${dayjs(endTime).format('HH:mm')}`
  return {
    lesson: id,
    course_id: room.courseId,
    course_name: school.courses.find((one) => one.id === room.courseId)!.name,
    date_summary: start.format('YYYY-MM-DD'),
    day_summary: `星期${'日一二三四五六'[start.day()]}`,
    time_range: `${part} ${hours}`,
    time_range_summary: part,
    time_summary: hours,
    teacher_id: room.teacherId,
    teacher_name: school.staff.find(({ userId }) => userId === room.teacherId)!.trueName,
  }
}

type Described = ReturnType<typeof describe>

/** Lessons still to come, from Monday to Sunday of this week (0) or the next (1). */
function lessonsOf(school: School, week: number): Described[] {
  const today = dayjs().startOf('day')
  const monday = today.subtract((today.day() + 6) % 7, 'day').add(week, 'week')
  return school.lessons
    .filter(({ startTime }) => {
      const start = dayjs(startTime)
      return start > dayjs() && start >= monday && start < monday.add(1, 'week')
    })
    .map((lesson) => describe(school, lesson))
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
  reply(forms.findSchools, ({ school, fields }) => {
    const rows = namesIn(school, 'campus', fields).map(({ id, name: schoolName }) => ({ id, schoolName }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(forms.findCommunities, ({ school, fields }) => {
    const rows = namesIn(school, 'community', fields).map(({ id, name: communityName }) => ({
      id,
      communityName,
    }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(forms.findIntroducers, ({ school, fields }) => {
    const rows = school.customers
      .filter(
        ({ studentType, name, tel }) =>
          studentType === 2 && (name.includes(fields.searchData) || tel.includes(fields.searchData)),
      )
      .map(({ id, name, tel, avatarUrl }) => ({ id, name, tel, avatarUrl }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),

  reply(booking.findTrialCourses, ({ school, fields }) => {
    const customer = customerOf(school, fields.student_id)
    const voucher = { id: customer.id * 10, sncode: `TY${customer.id}` }
    return {
      courseList: choicesIn(lessonsOf(school, 0), 'course'),
      // Who is on the mini program has been given a voucher there.
      myCoupon: customer.sid && customer.studentType < 2 ? voucher : undefined,
    }
  }),
  reply(booking.findLessonChoices, ({ school, fields }) => {
    const lessons = lessonsOf(school, Number(fields.time_index)).filter((one) => fits(one, fields))
    return { list: choicesIn(lessons, fields.query as keyof typeof steps) }
  }),
  reply(booking.findLesson, ({ school, fields }) => {
    const found = [...lessonsOf(school, 0), ...lessonsOf(school, 1)].find((one) => fits(one, fields))
    if (!found) throw new Refused('该课程已取消，请重新选择')
    const { classId, guests = [] } = school.lessons.find(({ id }) => id === found.lesson)!
    return {
      count: school.classes.find(({ id }) => id === classId)!.studentIds.length + guests.length,
      courseSchedule: { id: found.lesson, class_capacity: capacity },
    }
  }),
  reply(booking.bookLesson, ({ school, fields }) => {
    const customer = customerOf(school, fields.student_id)
    const lesson = school.lessons.find(({ id }) => id === Number(fields.schedule_id))
    if (!lesson) throw new Refused('该课程已取消，请重新选择')
    if (lesson.guests?.includes(customer.id)) throw new Refused('该学员已预约本节课')
    lesson.guests = [...(lesson.guests ?? []), customer.id]
    customer.studentType ||= 1
    return {}
  }),
  reply(booking.makeVoucherCode, ({ fields }) => ({ codeurl: `static/qrcode/${fields.sncode}.png` })),
  reply(booking.findBookings, ({ school, fields }) => {
    const booked = school.lessons
      .filter(({ guests }) => guests?.includes(Number(fields.studentId)))
      .map((lesson) => describe(school, lesson))
    return { page: pageOf(booked, fields.pageNo, fields.pageSize) }
  }),
]
