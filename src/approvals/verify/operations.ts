/** What the internal applications choose from: courses, staff, students and rooms. */
import { operation } from '@/shell/operation'

const whole = { session: 'whole' } as const

interface Search {
  searchData: string
  pageNo: number
  pageSize: 5 | 20
}

export const findCourses = operation<Search & { student_id: '' }>()({
  path: 'uniapp/verify/classCoursePage',
  ...whole,
  answer: {
    page: { data: [{ id: 0, name: '', orgId: 0, orgName: '', courseType: -1, price: 0 }], count: 0 },
  },
})

export const findHeadTeachers = operation<Search>()({
  path: 'uniapp/verify/teacherInChargePage',
  ...whole,
  answer: { page: { data: [{ userId: 0, trueName: '' }], count: 0 } },
})

interface Today {
  start_time: string
  end_time: string
}

export const findAssistants = operation<Search & Today>()({
  path: 'uniapp/verify/assistantClassPage',
  ...whole,
  answer: { page: { data: [{ userId: 0, trueName: '', workName: '' }], count: 0 } },
})

export const findCourseStudents = operation<Search & Today & { course_id: number | '' }>()({
  path: 'uniapp/verify/classStudentPage',
  ...whole,
  answer: { page: { data: [{ id: 0, name: '', tel: '', sex: -1 }], count: 0 } },
})

export const findClassRooms = operation<Search & { student_id: ''; course_id: number | '' }>()({
  path: 'uniapp/verify/classRoomPage',
  ...whole,
  answer: { page: { data: [{ id: 0, room_name: '' }], count: 0 } },
})
