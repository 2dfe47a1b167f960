/** What the classic enrolment asks: what a campus sells, what a student may offset, and the order itself. */
import { findCustomer, type BaseInfo } from '@/customers/data'
import { maybe, operation, variant } from '@/shell/operation'
import { account, eduOrder } from '../record/operations'

const whole = { session: 'whole' } as const

/** How far a price may be reduced, and how many lessons may be given. */
const limits = {
  price: 0,
  /** Not 0: `maxDiscount`, in tenths of the price, is the limit; otherwise `maxFreeprice`, of one unit. */
  isDiscount: 0,
  maxDiscount: 0,
  maxFreeprice: 0,
  maxFreeCount: 0,
}

const course = { id: 0, name: '', ...limits }
export type Course = typeof course

const coursePackage = {
  id: 0,
  name: '',
  /** 0: lessons are counted. */
  type: 0,
  /** Lessons in one. */
  count: 0,
  ...limits,
}
export type OfferedPackage = typeof coursePackage

const classRow = { id: 0, class_name: '', class_adviser: '', class_time_summary: '' }

/** A plan by which the school reduces a price. */
const plan = {
  id: 0,
  name: '',
  /** 1: `discount` tells the tenths that are paid; otherwise `freeprice` is taken off. */
  isDiscount: 0,
  discount: 0,
  freeprice: 0,
  /** Lessons that come with it. */
  freecount: 0,
}
export type Plan = typeof plan

const shopGoods = {
  id: 0,
  name: '',
  price: 0,
  /** What a piece costs at least; 0 without such a limit. */
  minPrice: 0,
  type_name: '',
  warehouse_name: '',
  /** Missing where the warehouse has none. */
  total_amount: maybe(0),
  shopFormat: '',
  org_name: '',
  /** 1: it may be given away. */
  allow_forfree: 0,
  type: 1,
  typename: '',
}
export type ShopGoods = typeof shopGoods

const salesRole = { id: 0, name: '', percentage: 0 }
export type SalesRole = typeof salesRole

/** Saved without his record, a student would lose what the form did not show. */
export const findStudent = variant<{ id: number }>()(findCustomer, { needs: 'bean' })

export const findEnrolmentTerms = operation<{ orderId: string; orgIds: string }>()({
  path: 'uniapp/formalStudent/courseInformationInfo',
  ...whole,
  answer: {
    shoplibTypeList: [{ typename: '' }],
    courseDiscountList: [plan],
    courseGoodDiscountList: [plan],
    tichengRoleList: [salesRole],
    /** The order that is to be changed, and the accounts of its campus. */
    eduOrder: maybe({ ...eduOrder, uploadVoucher: '', receiptNumber: '', refuseText: '' }),
    zhanghuList: [account],
  },
})
export type StoredOrder = NonNullable<Awaited<ReturnType<typeof findEnrolmentTerms>>['eduOrder']>

export const findCampusOffer = operation<{ orgId: number }>()({
  path: 'uniapp/index/zhangHuList',
  ...whole,
  answer: { zhanghuList: [account], courseList: [course] },
})

export const findCoursePackages = operation<{ courseId: number; studentid: number; sys_org_id: number }>()({
  path: 'uniapp/formalStudent/coursePackageListByCourseId',
  ...whole,
  answer: { coursePackageList: [coursePackage], classEntitys: [classRow] },
})

export const findStudentGoods = operation<{ orderId: string; orgIds: number; studentid: number | '' }>()({
  path: 'uniapp/formalStudent/initShopLibNByStudent',
  ...whole,
  answer: { shoplibList: [shopGoods] },
})

export const findDeposits = operation<{ studentId: number; orderId: string }>()({
  path: 'uniapp/order/findOrderDgList',
  ...whole,
  answer: { list: [{ id: 0, order_num: '', djSurplusMoney: 0, createtime: '' }] },
})

/** The gifts that come with courses and with plans. */
export const findBoundGifts = operation<{ discountids: string; courseids: string }>()({
  path: 'uniapp/intentionStudent/findGoodsByIds',
  ...whole,
  answer: {
    gifts: [
      {
        id: 0,
        name: '',
        course_id: 0,
        discountid: 0,
        price: 0,
        count: 1,
        shopFormat: '',
        type: 1,
        typename: '',
      },
    ],
  },
})
export type BoundGift = Awaited<ReturnType<typeof findBoundGifts>>['gifts'][number]

const courseTime = { week_index: 0, time_index: 0, day_summary: '', time_summary: '' }
export type CourseTime = typeof courseTime

export const findCourseTimes = operation<{ course_id: number; teacher_id: number }>()({
  path: 'uniapp/formalStudent/chooseTimeIndex',
  ...whole,
  answer: { data: [courseTime] },
})

/** Amounts travel as texts. */
export interface ClassicOrderFields {
  orderId: string
  orderType: number
  orderTypeHint: string
  remark: string
  totalprice: string
  /** Still to be paid, with the points that pay a part of it and without the deposits. */
  truetotalprice: string
  freeprice: string
  dingJin: string
  paymoney: string
  payintegral?: string
  card_id?: number
  card_discount?: string
  card_freeprice?: string
  payType?: number
  payTypeHint?: string
  /** The money comes by QR code. */
  isLS?: 1
  org_id: number
  orgName: string
  uploadContract: string
  uploadVoucher: string
  salesReceipt: string
  reviewer_id: number
  reviewer: string
  receiptNumber: string
}

/** Saves the student and the order together. */
export const saveClassicOrder = operation<
  ClassicOrderFields &
    Omit<BaseInfo, 'id'> & {
      id: number | ''
      chargeTime: string
      creator: string
      creator_id: number
      /** The order once more, with all its lines. */
      object: object
    }
>()({
  path: 'uniapp/intentionStudent/saveFormalStudent',
  ...whole,
  answer: { orderId: 0 },
})

export const createDeposit = operation<{ studentId: string; payMoney: string; djId: ''; state: 1 }>()({
  path: 'uniapp/order/registrationFreeDeposit',
  needs: 'djBean',
  ...whole,
  answer: { djBean: { id: 0, payMoney: 0, orgId: 0 } },
})

/** A further payment on an order that owes money. */
export const topUpOrder = operation<{
  buMoney: string
  orderId: number
  payType?: number
  payTypeName?: string
  receiptNumber?: string
  uploadVoucher?: string
  chargeTime?: string
}>()({ path: 'uniapp/order/registrationBu', ...whole, answer: {} })

export const findOrdersToTopUp = operation<object>()({
  path: 'uniapp/order/findOrderState0',
  ...whole,
  emptyWhenRefused: true,
  answer: { orderList: [{ ...eduOrder, uploadVoucher: '', financeName: '' }] },
})
