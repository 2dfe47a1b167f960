import { operation } from '@/shell/operation'
import type { SentCourse, SentGoods } from './lines'

const whole = { session: 'whole', flag: 'none' } as const

const student = { id: 0, name: '', orgName: '', tel: '', sex: 0, org_id: 0 }
export type Student = typeof student

export const findRefundable = operation<{ stuName: string; orgIds: string }>()({
  path: 'tvlmini/student/findStudentByOrgIds',
  ...whole,
  answer: { data: [student] },
})

const courseRow = {
  /** Of the student's package. */
  id: 0,
  course_name: '',
  packageName: '',
  /** Lessons that are left; 0: any number while it is valid. */
  left_count: 0,
  /** What is left of the fee. */
  left_value: 0,
  /** Of one lesson. */
  actual_price: 0,
  order_num: '',
  createtime: '',
}
export type CourseRow = typeof courseRow

export const findCourses = operation<{ student_id: number; orderType: 5 }>()({
  path: 'tvlmini/student/findStudentOrderListPage',
  ...whole,
  answer: { data: [courseRow] },
})

const goodsRow = { id: 0, goodname: '', count: 0, price: 0, totalprice: 0, order_num: '', createTime: '' }
export type GoodsRow = typeof goodsRow

export const findGoods = operation<{ student_id: number }>()({
  path: 'tvlmini/student/findStudentGoodOrderListPage',
  ...whole,
  answer: { data: [goodsRow] },
})

export interface RefundRequest {
  studentid: number
  sex: number
  name: string
  tel: string
  orgName: string
  org_id: number
  reMark: string
  courseDetails: SentCourse[]
  goodDetails: SentGoods[]
  /** 1: the school asks for no approval. */
  noVerify: 0 | 1
  /** The steps with who decides, as JSON text. */
  approveData?: string
}

export const createRefund = operation<{ data: RefundRequest }>()({
  path: 'uniapp/courseSettle/betchCreateEduOrder',
  session: 'whole',
  answer: { msg: '' },
})
