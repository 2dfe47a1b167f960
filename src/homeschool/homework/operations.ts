import { operation } from '@/shell/operation'

const target = { student_id: 0, student_name: '' }
export type HomeworkTarget = typeof target

export const findHomework = operation<{ homework_id: string; page: 1; pagesize: 0 }>()({
  path: 'uniapp/stuWork/findHomeWork',
  session: 'whole',
  needs: 'data',
  answer: {
    data: {
      title: '',
      content: '',
      /** 0 a single homework, 1 a plan of check-ins. */
      homeType: 0,
      /** 0 by class, 1 by lesson. */
      targetType: 0,
      className: '',
      org_id: '',
      orgName: '',
      isRegularTime: 0,
      isPublishRemind: 0,
      isSubmitRemind: 0,
      regularTime: '',
      endSubmitTime: '',
      submitRemindTime: '',
      planStartTime: '',
      planEndTime: '',
      planTime: '',
    },
    /** 0 a picture, 1 a video. */
    list: [{ media_type: 0, media_url: '' }],
    studentList: [target],
  },
})

export type HomeworkAnswer = Awaited<ReturnType<typeof findHomework>>

export const saveHomework = operation<{
  homework_id: string
  /** 0: whoever is in the lesson. */
  student_id: 0
  title: string
  content: string
  workTypeIndex: number
  buzhiTypeIndex: number
  selectedStuid: string
  className: string
  classNameId: number | ''
  orgId: string
  orgName: string
  isRegularTime: number
  isPublishRemind: number
  isSubmitRemind: number
  regularTime: string
  endSubmitTime: string
  submitRemindTime: string
  homework_images: string
  homework_vedios: string
  startTime: string
  endTime: string
  planCount: 1
  planTime: string
}>()({
  path: 'uniapp/stuWork/saveHomeWork',
  session: 'whole',
  flag: 'any',
  answer: {},
})

export const findHomeworkPage = operation<{
  start_date: string
  stop_date: string
  page: 1
  pageSize: 10
  orgIds: string
  type: number
  titleSearch: string
  classNameSearch: string
}>()({
  path: 'uniapp/stuWork/findCourseHomeWorkPage',
  emptyWhenRefused: true,
  flag: 'errcode',
  answer: {
    data: [
      {
        id: 0,
        title: '',
        createTime: '',
        class_id: 0,
        className: '',
        creator: '',
        homeType: 0,
        endSubmitTime: '',
        planEndTime: '',
        total_view: 0,
        total_finish: 0,
        total_count: 0,
      },
    ],
  },
})

interface GroupPage {
  pageNo: number
  pageSize: 30
  className?: string
}
const group = {
  id: 0,
  class_id: 0,
  /** The campus of the class. */
  sys_org_id: 0,
  sys_org_name: '',
  stuCount: 0,
  children: [target],
}

export const findClassGroups = operation<GroupPage>()({
  path: 'uniapp/stuWork/findClassWork',
  session: 'whole',
  answer: { page: { data: [{ ...group, class_name: '' }], count: 0 } },
})

export const findCourseGroups = operation<GroupPage>()({
  path: 'uniapp/stuWork/findCourseWork',
  session: 'whole',
  answer: { page: { data: [{ ...group, course_name: '' }], count: 0 } },
})

const lesson = { id: 0, course_name: '', date_summary: '', day_summary: '', time_summary: '' }
const task = { title: '', content: '' }
const pictures = [{ media_url: '' }]

export const findLessonHomework = operation<{ student_id: 0; homework_id: string }>()({
  path: 'uniapp/courseHomeWork/findCourseHomeWork',
  session: 'whole',
  flag: 'errcode',
  needs: 'data',
  answer: { data: { id: 0, ...task }, courseSchedule: lesson, list: pictures },
})

export const findHomeworkStudents = operation<{ schedule_id: number }>()({
  path: 'uniapp/courseHomeWork/findCourseHomeWorkStudentList',
  emptyWhenRefused: true,
  session: 'whole',
  flag: 'errcode',
  answer: {
    allStudents: [
      {
        name: '',
        headImg: '',
        sex: 0,
        /** 1: this student has a task of his own. */
        homework_type: 0,
        /** What he handed in; 0 for nothing. */
        homework_id: 0,
        teacher_rating: 0,
      },
    ],
  },
})

export const findSubmission = operation<{ homework_id: string }>()({
  path: 'uniapp/courseHomeWork/findStudentHomeWorkInfo',
  session: 'whole',
  flag: 'errcode',
  needs: 'data',
  answer: {
    student: { name: '' },
    courseSchedule: lesson,
    data: {
      homework_title: '',
      homework_content: '',
      /** Stored paths joined by ",". */
      homework_images: '',
      homework_video: '',
      teacher_rating: 0,
      teacher_comment: '',
    },
    /** The task of the lesson, and the student's own. */
    courseHomeWork: undefined as typeof task | null | undefined,
    medias: pictures,
    myHomeWork: undefined as typeof task | null | undefined,
    myMedias: pictures,
  },
})

export const gradeSubmission = operation<{
  homework_id: string
  teacher_comment: string
  teacher_rating: number
}>()({
  path: 'uniapp/courseHomeWork/addTeacherComment',
  session: 'whole',
  flag: 'any',
  answer: { msg: '' },
})
