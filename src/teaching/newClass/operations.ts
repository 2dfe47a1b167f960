/** What a class can be put together from, and its application. */
import { operation } from '@/shell/operation'
import type { toSend } from './newClass'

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

export const findStudents = operation<Search & Today & { course_id: number | '' }>()({
  path: 'uniapp/verify/classStudentPage',
  ...whole,
  answer: { page: { data: [{ id: 0, name: '', tel: '', sex: -1 }], count: 0 } },
})

export const findClassRooms = operation<Search & { student_id: ''; course_id: number | '' }>()({
  path: 'uniapp/verify/classRoomPage',
  ...whole,
  answer: { page: { data: [{ id: 0, room_name: '' }], count: 0 } },
})

export interface NewClass {
  sysOrgId: number
  course_id: number
  class_name: string
  class_adviser_id: number
  class_capacity: number | ''
  room_id: number | ''
  room_name: string
  course_count: number | ''
  begin_date: string
  finish_date: string
  /** 1 yes, -1 no, 0 when nobody said. */
  open_make_appointment: -1 | 0 | 1
  background_color: ''
  class_remark: string
  classStudents: { id: number; name: string; class_id: 0 }[]
  assistants: { userId: number; trueName: string; workName: string }[]
  classTimes: ReturnType<typeof toSend>[]
  startTime: string
  endTime: string
}

export const saveNewClass = operation<{ data: NewClass }>()({
  path: 'uniapp/verify/saveClassEntityUniapp',
  ...whole,
  answer: {},
})
