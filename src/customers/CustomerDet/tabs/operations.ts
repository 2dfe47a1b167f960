/** What the tabs of the customer detail page ask. */
import { operation } from '@/shell/operation'
import { followUp } from '../../record/followUp'
import type { WholeList } from '../../record/operations'
import type { Moment } from './interactions'

/** The customer id. */
type Id = string | undefined
/** Whether a kind of row is wanted. */
export type Flag = 0 | 1

const lesson = {
  /** The attendance record. */
  id: 0,
  student_status: -1,
  class_hour: 0,
  teacher_name: '',
  course_name: '',
  class_id: 0,
  class_name: '',
  course_detail: '',
  sys_org_name: '',
  date_summary: '',
  day_summary: '',
  time_range_summary: '',
  time_summary: '',
  create_time: '',
  /** 0 while the consumption can be taken back. */
  record_state: -1,
}
export type LessonRow = typeof lesson

interface LessonPage {
  /** A field that the server expects; it has nothing to do with the loading mask. */
  loading: true
  student_id: Id
  page: number
  pageSize: number
}

export const findAttendance = operation<
  LessonPage & { studentStatus0: Flag; studentStatus1: Flag; studentStatus3: Flag }
>()({ path: 'uniapp/studentInfo/findAttendancePage', answer: { data: [lesson], count: 0 } })

export const findTimetable = operation<LessonPage>()({
  path: 'uniapp/studentInfo/findStudentSchedulePage',
  answer: { data: [lesson], count: 0 },
})

/** Gives the hours of one attendance back to the package. */
export const withdrawHours = operation<{ id: 0; class_attendance_id: number }>()({
  path: 'uniapp/studentInfo/withdrawClassHourRecord',
  answer: {},
})

const hourChange = {
  record_type: -1,
  orderType: 0,
  order_id: 0,
  order_num: '',
  /** 1: a package without an hour limit. */
  course_detail_type: 0,
  class_hour: 0,
  orgName: '',
  course_name: '',
  course_detail: '',
  teacher_name: '',
  class_attendance_date: '',
  class_attendance_time: '',
  create_time: '',
  after_leftcount: '',
}
export type HourChange = typeof hourChange

export const findHourChanges = operation<{
  student_id: Id
  checkAttendance: Flag
  checkOrder: Flag
  checkOther: Flag
  page: number
  pageSize: number
}>()({ path: 'uniapp/studentInfo/findClassOperationPage', answer: { data: [hourChange], count: 0 } })

const course = {
  /** What ending and resuming the course send as `course_id`. */
  id: 0,
  course_id: 0,
  course_name: '',
  student_name: '',
  settleStatus: 0,
  orgName: '',
  classcount: 0,
  validityTime: '',
  totalcount: 0,
  totalfreecount: 0,
  conversioncount: '',
  refundcount: '',
  totalConversioncount: 0,
  totalRefundcount: 0,
  arrears_classcount: 0,
  /** 1: without an hour limit, until `uncountValidityTime`. */
  course_type: 0,
  uncountValidityDays: 0,
  uncountValidityTime: '',
  classStudents: [{ class_name: '' }],
}
export type CourseRow = typeof course

const goods = {
  /** The line of the order. */
  id: 0,
  orderid: 0,
  goodname: '',
  shopFormat: '',
  count: 0,
  price: '',
  totalprice: '',
  refund_state: 0,
}
export type GoodsRow = typeof goods

export const findCoursesAndGoods = operation<{
  student_id: Id
  checkCourse: Flag
  /** Spelt as the server spells it. */
  checckGood: Flag
}>()({
  path: 'uniapp/studentInfo/findStudentCourseAndStudentGoodList',
  answer: {
    studentCourseInfo: undefined as
      { totalprice: number | string; theory_left_value: number | string } | undefined,
    studentCourses: [course],
    studentGoods: [goods],
  },
})

interface Days {
  /** "2024-03-05 00:00:00"; empty for no limit. */
  beginTime: string
  endTime: string
}
interface HistoryPage {
  studentId: Id
  pageNo: number
  pageSize: number
}

export const findFollowUps = operation<HistoryPage & Days>()({
  path: 'uniapp/intentionStudent/followPage',
  answer: { page: { data: [followUp], count: 0 } },
})

export const findEvaluations = operation<HistoryPage & Days>()({
  path: 'uniapp/evaluation/findStudentEvaluationPage',
  answer: {
    data: [
      {
        date_summary: '',
        day_summary: '',
        time_summary: '',
        teacher_name: '',
        course_name: '',
        rating: 0,
        content: '',
      },
    ],
    count: 0,
  },
})

const interaction = {
  id: 0,
  createTime: undefined as Moment,
  modifyTime: undefined as Moment,
  interactCount: 0,
  /** JSON text of the first steps. */
  interactMsg: '',
}

export const findInteractions = operation<HistoryPage & { sid: string }>()({
  path: 'uniapp/intentionStudent/recordPage',
  answer: { page: { data: [interaction], count: 0 } },
})

/** Every step of one interaction, each as JSON text. */
export const findInteractionSteps = operation<{ recordId: number }>()({
  path: 'uniapp/intentionStudent/recordDetail',
  answer: { recordDetails: [{ interactMsg: '' }] },
})

const giftBagOrder = {
  giftBagName: '',
  wxOrderId: '',
  wxPayMoney: '',
  refundMoney: 0,
  /** 1: the refund was made by hand. */
  isArtificial: 0,
  payTime: '',
  checkStatus: -1,
}

export const findGiftBagOrders = operation<HistoryPage>()({
  path: 'uniapp/intentionStudent/giftbagOrderPage',
  answer: { page: { data: [giftBagOrder], count: 0 } },
})

const growthRow = {
  id: 0,
  /** Paths joined by ",", and in the same order their types: 0 picture, 1 video. */
  mediaStr: '',
  mediaTypeStr: '',
  /** JSON text of the answers to a form. */
  form_json: '',
  form_id: 0,
  creator_time_str: '',
  file_content: '',
  filetype_name: '',
  creator_name: '',
}
export type GrowthRow = typeof growthRow

type GrowthList = WholeList & { growTypeIndex: number; student_id: Id }

export const findGrowthEntries = operation<GrowthList>()({
  path: 'uniapp/growup/findGrowupList',
  session: 'whole',
  answer: { Rows: [growthRow] },
})

export const findGrowthForms = operation<GrowthList>()({
  path: 'uniapp/growup/findGrowupFormList',
  session: 'whole',
  answer: { Rows: [{ id: 0, visitRecordMsg: '', creator_time_str: '', sysUserName: '' }] },
})
