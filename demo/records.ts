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
}

export interface LabelGroup {
  name: string
  color: string
  tags: string[]
  /** 1 customer labels, 4 suspension reasons, 5 loss reasons, 6 enrolment labels. */
  type: number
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
  /** Its fields with their answers, as JSON text; empty without a form. */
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
