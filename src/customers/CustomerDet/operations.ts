/** What the header of the customer detail page asks, and the changes that its actions make. */
import { operation } from '@/shell/operation'

type Id = string | undefined

/** Brings the states of the student's course packages up to date on the server. */
export const refreshPackages = operation<{ student_id: Id }>()({
  path: 'uniapp/studentInfo/updateStudentCourseDetailStatus',
  flag: 'none',
  answer: {},
})

export const findAttendanceDays = operation<{ id: Id }>()({
  path: 'uniapp/intentionStudent/attendanceDay',
  answer: {
    /** 1: the student has attended lessons. */
    hasRecord: 0,
    /** Days since the last lesson; 0 while attendance is regular. */
    days: 0,
  },
})

interface StaffChange {
  batchId: Id
  /** JSON text of the list of staff ids. They take the place of those before. */
  followUserId: string
  index: 0
}

export const assignMainOwners = operation<StaffChange>()({
  path: 'uniapp/intentionStudent/batchToMainFollowUser',
  answer: {},
})

export const assignFollowers = operation<StaffChange>()({
  path: 'uniapp/intentionStudent/batchToFollowUser',
  answer: {},
})

export const giveUpFollowing = operation<{ id: Id }>()({
  path: 'uniapp/intentionStudent/giveOut',
  answer: {},
})

/** `yxd` is the text of the level; empty clears it. */
export const changeLevel = operation<{ id: Id; yxd: string }>()({
  path: 'uniapp/intentionStudent/changeYxd',
  answer: {},
})

/** Suspends a student (2), or brings back one who was suspended or lost (1). */
export const changeStudyStatus = operation<{
  id: Id
  studyStatus: 1 | 2
  studyStatus2Reson?: string
  /** The planned return: "2024-03-05 10:00:00"; empty when it is open. */
  fxTime: string
  /** JSON text of label groups. */
  tags?: string
}>()({ path: 'uniapp/intentionStudent/changeStudyStatus', answer: {} })

export const markLost = operation<{ id: Id; runOffStatus: 1; studyStatus3Reson: string; tags: string }>()({
  path: 'uniapp/intentionStudent/changeStudyStatusTo3',
  answer: {},
})

export const unbindAccount = operation<{ id: Id }>()({
  path: 'uniapp/intentionStudent/changeSid',
  answer: {},
})

/** Ends (1) or resumes (0) one course of a student. Without a course it ends all that the student has. */
export const settleCourses = operation<
  { student_id: Id; settleStatus: 1 } | { course_id: number; settleStatus: 0 | 1 }
>()({ path: 'uniapp/studentInfo/courseSettle', answer: {} })

export const resumeAllCourses = operation<{ student_id: Id; settleStatus: 0; course_id: 0 }>()({
  path: 'tvlmini/student/courseSettle',
  answer: {},
})
