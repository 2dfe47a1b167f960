/** Booking a trial lesson. Days and times are texts of the server, shown and sent back as they come. */
import { operation } from '@/shell/operation'

/** Something to choose on the way to a lesson; each step fills its own fields. */
const choice = {
  course_id: 0,
  course_name: '',
  date_summary: '',
  day_summary: '',
  time_range: '',
  time_range_summary: '',
  time_summary: '',
  teacher_id: 0,
  teacher_name: '',
}

export type LessonChoice = typeof choice

/** Stands in the list of a week without courses, and cannot be chosen. */
export const noCourse: LessonChoice = { ...choice, course_name: '暂无课程' }

export const findTrialCourses = operation<{ student_id: string | undefined }>()({
  path: 'uniapp/bookCourse/courses',
  answer: {
    courseList: [choice],
    /** The customer's trial voucher; `id` 0 for none. */
    myCoupon: { id: 0, sncode: '' },
  },
})

/** What was chosen so far: 0 or empty where nothing was. */
type Chosen = Pick<
  LessonChoice,
  'course_id' | 'date_summary' | 'day_summary' | 'time_range_summary' | 'time_summary'
>

export const findLessonChoices = operation<
  Chosen & {
    query: 'course' | 'week' | 'timeRange' | 'teacher'
    /** 0 this week, 1 next week. */
    time_index: 0 | 1
  }
>()({ path: 'uniapp/bookCourse/appointmentClass', answer: { list: [choice] } })

export const findLesson = operation<Chosen & Pick<LessonChoice, 'time_range' | 'teacher_id'>>()({
  path: 'uniapp/bookCourse/appointmentClassStudentCount',
  answer: {
    /** How many students have booked it. */
    count: 0,
    courseSchedule: { id: 0, class_capacity: 0 },
  },
})

export const bookLesson = operation<{ schedule_id: number; student_id: string | undefined }>()({
  path: 'uniapp/bookCourse/addCourseScheduleStudent',
  answer: {},
})

/** Gives the stored QR picture of a voucher. */
export const makeVoucherCode = operation<{
  myCouponId: number
  sncode: string
  student_id: string | undefined
}>()({ path: 'uniapp/bookCourse/createQrCode', needs: 'codeurl', answer: { codeurl: '' } })

export const findBookings = operation<{
  studentId: string | undefined
  orgIds: string
  pageNo: number
  pageSize: 10
}>()({ path: 'uniapp/bookCourse/yaoyuePage', answer: { page: { data: [choice], count: 0 } } })
