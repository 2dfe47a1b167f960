declare module '../school' {
  interface School {
    customers: Customer[]
    labelGroups: LabelGroup[]
    followUps: FollowUp[]
    interactions: Interaction[]
    growthTypes: GrowthType[]
    growthEntries: GrowthEntry[]
    /** For whom each colleague is booking a trial lesson: the later steps do not tell. */
    guests: Map<number, number>
  }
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
  /** Main owners and followers, as staff ids. Nobody at all: the customer is in the public pool. */
  mainOwners: number[]
  followers: number[]
  contacts: Contact[]
  /** When a suspended student plans to return: "2024-03-05 10:00:00"; empty when that is open. */
  fxTime: string
  /** When a student was lost; empty while he is none. */
  runOffTime: string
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

/** One visit of a customer to the school's mini program. */
export interface Interaction {
  id: number
  studentId: number
  createTime: string
  modifyTime: string
  /** What the customer did: when, and what. */
  steps: { t: string; m: string }[]
}
