import { operation } from '@/shell/operation'
import type { Extension, ExtensionLine } from './extension'

declare module '@/shell/changedData' {
  interface Changes {
    extension?: string | number | true
  }
}

const path = (name: string) => `uniapp/courseDetailExtend/${name}`

const row = {
  id: 0,
  creator: '',
  creator_id: 0,
  reviewer: '',
  reviewer_id: 0,
  createtime: '',
  /** 0 in review, 1 passed, -1 refused. */
  verify_state: 0,
}
export type ExtensionRow = typeof row

export interface ExtensionFilter {
  reviewer: string
  starttime: string
  endtime: string
}

export const findExtensions = operation<
  ExtensionFilter & { verify_state: number; orgIds: string; creator: string; page: number; pageSize: 10 }
>()({
  path: path('findCourseDetailExtendApplyPage'),
  flag: 'errcode',
  emptyWhenRefused: true,
  answer: { data: [row], count: 0 },
})

const whole = { session: 'whole', flag: 'errcode' } as const

export const deleteExtension = operation<{ id: number }>()({
  path: path('deleteCourseDetailExtendApply'),
  ...whole,
  answer: {},
})

const line: ExtensionLine = {
  coursedetail_id: 0,
  extendType: 0,
  student_name: '',
  course_name: '',
  package_id: 0,
  packageName: '',
  package_type: 0,
  effectiveTime: '',
  validityTime: '',
  newValidityTime: '',
  validDays: 0,
}

export const findExtension = operation<{ id: number }>()({
  path: path('findCourseDetailExtendApplyInfo'),
  needs: 'data',
  ...whole,
  answer: {
    data: {
      reviewer_id: 0,
      reviewer: '',
      org_id: 0,
      orgName: '',
      verify_state: 0,
      verify_text: '',
      default_extend_type: 0,
      validDays: 0,
      validTime: '',
    },
    contentList: [line],
  },
})

const packageRow = {
  id: 0,
  student_name: '',
  course_name: '',
  orgName: '',
  package_id: 0,
  packageName: '',
  /** 0: its lessons are counted; 1: any number while it is valid. */
  package_type: 0,
  left_count: 0,
  /** "2024年06月30日" */
  effectiveTimeStr: '',
  validityTimeStr: '',
  validityDays: 0,
}
export type PackageRow = typeof packageRow

export interface PackageFilter {
  student_name: string
  package_name: string
  course_name: string
  package_type: number
  /** Fewer lessons, and fewer days, than these. */
  left_count: number | ''
  validateDay: number | ''
}

export const findPackages = operation<
  PackageFilter & { id: number; orgIds: number | string; page: number; pageSize: 10 }
>()({
  path: path('findStudentDetailPage'),
  ...whole,
  emptyWhenRefused: true,
  answer: { data: [packageRow], count: 0 },
})

export const saveExtension = operation<{ data: Extension }>()({
  path: path('createCourseDetailExtendApply'),
  ...whole,
  answer: { msg: '' },
})

const decide = (name: string) =>
  operation<{ id: number; verify_text: string }>()({ path: path(name), ...whole, answer: { msg: '' } })
export const passExtension = decide('verifyCourseDetailExtendApply')
export const refuseExtension = decide('rejectCourseDetailExtendApply')
