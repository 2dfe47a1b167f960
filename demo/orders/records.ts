declare module '../school' {
  interface School {
    packages: CoursePackage[]
    hourChanges: HourChange[]
    goodsLines: GoodsLine[]
    depositChanges: DepositChange[]
  }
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

/** Money that a customer paid in (`record_type` 1) or used (2) in advance. */
export interface DepositChange {
  id: number
  studentId: number
  record_type: 1 | 2
  paymoney: number
  chargetime: string
}
