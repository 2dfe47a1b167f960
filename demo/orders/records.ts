import type { OrderContent, PayRecord } from '../../src/orders/data'
import type { UsedPrepayment } from '../../src/payments/record/prepayments'

declare module '../school' {
  interface School {
    orders: Order[]
    packages: CoursePackage[]
    hourChanges: HourChange[]
    goodsLines: GoodsLine[]
  }
}

/** What its lines cost stands in the content, what was paid in the pay records: everything else is worked out from them. */
export interface Order {
  id: number
  /** As the app built it. */
  content: OrderContent
  creatorId: number
  createtime: string
  /** 0 awaits its reviewer, 1 passed, -1 refused, -2 void. */
  verifyState: 0 | 1 | -1 | -2
  verifyTime: string
  /** Why it was refused or is void. */
  reason: string
  financeState: 0 | 1
  payRecords: PayRecord[]
  /** What it takes of the student's prepayments. */
  dingJins: UsedPrepayment[]
  /** What transferred courses pay of it. */
  courseFreeprice: number
  orderReceipt: string
}

/** What a student bought of one course. */
export interface CoursePackage {
  id: number
  studentId: number
  courseId: number
  packageName: string
  count: number
  left: number
  price: number
  validityTime: string
  settled: boolean
  orderId: number
}

/**
 * A change of a package's hours besides buying it and attending lessons, which the package and the lessons tell
 * themselves.
 */
export interface HourChange {
  id: number
  packageId: number
  /** The server's code of the kind of change. */
  record_type: number
  class_hour: number
  create_time: string
  /** The lesson, when the change is an attendance that was taken back since. */
  lessonId?: number
}

/** Goods that a student bought. */
export interface GoodsLine {
  id: number
  studentId: number
  orderId: number
  goodname: string
  shopFormat: string
  count: number
  price: number
  /** 0 until a refund is asked for. */
  refund_state: 0 | 1 | 2
}
