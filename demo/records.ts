/** What the demo school keeps. Records carry the field names that the server uses, so that answers can hand them out. */

export interface Campus {
  orgId: number
  orgName: string
}

export interface Staff {
  userId: number
  username: string
  password: string
  trueName: string
  workNo: string
  tel: string
  jobDate: string
  avatarUrl: string
  roleIds: number[]
  orgIds: number[]
}

export interface Role {
  roleId: number
  roleName: string
  authors: string[]
}

/** One customer, from raw lead (`studentType` 0) over trial student (1) to formal student (2). */
export interface Customer {
  id: number
  name: string
  studentType: 0 | 1 | 2
  /** 1 studying, 2 suspended, 3 lost. */
  studyStatus: 1 | 2 | 3
  runOffStatus: 0 | 1
  courseSettled: 0 | 1
  sex: 1 | 2 | ''
  birthdayDate: string
  /** As the staff entered it. */
  age?: string
  tel: string
  mainName: string
  mainRelation: string
  mainOccupation: string
  idCar: string
  campus: string
  community: string
  introducerId: number | ''
  intentionality: string
  /** Label groups, as JSON text. */
  tags: string
  org_id: number
  orgName: string
  avatarUrl: string
  sid: string
  bindGzhStatus: 0 | 1
  customerSource: string
  createTime: string
  /** The last follow-up; empty when nobody has followed up yet. */
  followTime: string
  followStatus: 0 | 1
  /** Main owners and followers, as staff ids. Nobody at all: the customer is in the public pool. */
  mainOwners: number[]
  followers: number[]
  contacts: Contact[]
  /** When a suspended student plans to return: "2024-03-05 10:00:00"; empty when that is open. */
  fxTime: string
}

/** Somebody besides the main contact. */
export interface Contact {
  id: number
  name: string
  tel: string
  relationShip: string
  job: string
}

export interface LabelGroup {
  name: string
  color: string
  tags: string[]
  /** 1 customer labels, 4 suspension reasons, 5 loss reasons, 6 enrolment labels. */
  type: number
  /** A customer has at most one label of the group. */
  single?: boolean
}

export interface Course {
  id: number
  name: string
}

export interface Classroom {
  id: number
  name: string
  courseId: number
  teacherId: number
  orgId: number
  studentIds: number[]
}

/** A lesson of the timetable. */
export interface Lesson {
  id: number
  classId: number
  /** "2024-03-05 10:00:00" */
  startTime: string
  endTime: string
  /** Students whose roll has been called. */
  attended: number[]
  /** Those of them who were not there, by student id: 1 on leave, 2 ill, 3 absent. */
  away?: Record<number, 1 | 2 | 3>
  /** Customers who do not belong to the class and come to try this lesson. */
  guests?: number[]
  finished: boolean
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

/** A user's menu or home blocks in one role: JSON text of authority names, and whether the choice is switched on. */
export interface SavedNames {
  workbenchText: string
  opened: number
}

export interface BenchChoice {
  menu?: SavedNames
  blocks?: SavedNames
}

/** Which figures a user sees on the boards of the workbench. */
export interface BoardChoice {
  hiddenSales: string[]
  hiddenTeaching: string[]
  key: string[]
}

export interface Notice {
  id: number
  title: string
  content: string
  createTime: string
  read: boolean
}

/** A picture (`imageType` 0) or video (1) of a growth entry, with its caption. */
export interface GrowthMedia {
  imageType: 0 | 1
  image: string
  imageContent: string
}

export interface GrowthType {
  id: number
  type_name: string
}

/** An entry of a student's growth archive: a free text, or the answers to a form. */
export interface GrowthEntry {
  id: number
  studentId: number
  fileTitle: string
  /** A `GrowthType`. */
  fileType: number
  fileContent: string
  /** A `SchoolForm`; 0 for a free text. */
  form_id: number
  /** Its fields with their answers, as JSON text; "[]" without a form. */
  form_json: string
  media: GrowthMedia[]
  creator_name: string
  createTime: string
}

/** A form that the school made for follow-ups or for the growth archive. */
export interface SchoolForm {
  id: number
  title: string
  use: 'follow' | 'growth'
  /** JSON text of `formList` and `mpStyle`. */
  content: string
  submitBtnText: string
  submitSuccessText: string
  topText: string
  bottomText: string
  /** 0 open, 1 not open yet, 2 closed. */
  expire: 0 | 1 | 2
}

/** A form filled in about a customer. */
export interface FormRecord {
  id: number
  formId: number
  studentId: number
  /** The fields with their answers, as JSON text. */
  formListContent: string
  userId: number
  createTime: string
}

/** A follow-up visit. The last one's time is also the customer's `followTime`. */
export interface FollowUp {
  id: number
  studentId: number
  communication: string
  followStage: string
  visitRecordMsg: string
  /** JSON text of picture paths. */
  visitRecordImgs: string
  /** 0 none, 1 at `nextFollowTime`, 2 still open. */
  nextFollow: 0 | 1 | 2
  nextFollowTime: string
  userId: number
  createTime: string
}

/** A teacher's evaluation of one student in one lesson. */
export interface Evaluation {
  id: number
  lessonId: number
  studentId: number
  rating: number
  content: string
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

/** How many pieces of some goods a campus has in stock. Less than none: they are owed to buyers. */
export interface StockAmount {
  orgId: number
  product_name: string
  /** Size or colour; empty where there is only one. */
  product_format: string
  amount: number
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

/** An order of a gift bag, bought on the school's mini program. */
export interface GiftBagOrder {
  id: number
  studentId: number
  giftBagName: string
  wxOrderId: string
  wxPayMoney: number
  refundMoney: number
  isArtificial: 0 | 1
  payTime: string
  checkStatus: number
}

/** Money that a customer paid in (`record_type` 1) or used (2) in advance. */
export interface DepositChange {
  id: number
  studentId: number
  record_type: 1 | 2
  paymoney: number
  chargetime: string
}

/** One visit of a customer to the school's mini program. */
export interface Interaction {
  id: number
  studentId: number
  createTime: string
  modifyTime: string
  /** What the customer did: when, and what. */
  steps: { t: string; m: string }[]
}
