/** What staff fill their applications in with. */
import * as choices from '../../src/approvals/data'
import { packageFor, packagesOf } from '../orders/packages'
import { pageOf, reply, type School } from '../school'
import { describeLesson, lessonOf, placeOf } from '../teaching/lessons'
import { now } from '../time'
import { tellLesson } from './applications'

type Search = Record<'searchData' | 'pageNo' | 'pageSize', string>

const found = <T>(rows: T[], { searchData, pageNo, pageSize }: Search, name: (row: T) => string) => ({
  page: pageOf(
    rows.filter((row) => name(row).includes(searchData)),
    pageNo,
    pageSize,
  ),
})

const staffFor = ({ staff }: School, fields: Search) =>
  found(
    staff.map(({ userId, trueName }) => ({ userId, trueName })),
    fields,
    ({ trueName }) => trueName,
  )

export default [
  reply(choices.findCostTypes, () => ({
    list: ['车费报销', '出差报销', '教具采购', '活动物料'].map((name, place) => ({ id: place + 1, name })),
  })),
  reply(choices.findLessonsToChange, ({ school, user, fields }) => {
    const rows = school.lessons
      .filter(({ orgId, finished }) => user.orgIds.includes(orgId) && !finished)
      .filter(({ startTime }) => {
        const day = startTime.slice(0, 10)
        return day >= fields.start_time && day <= fields.end_time
      })
      .map((lesson) => ({ id: lesson.id, ...tellLesson(school, lesson) }))
    return found(rows, fields, ({ course_name = '' }) => course_name)
  }),
  reply(choices.findAssistantsFor, ({ school, fields }) => staffFor(school, fields)),
  reply(choices.findTeachers, ({ school, fields }) => staffFor(school, fields)),
  reply(choices.findStudents, ({ school, user, fields }) =>
    found(
      school.customers
        .filter(({ studentType, org_id }) => studentType === 2 && user.orgIds.includes(org_id))
        .map(({ id, name }) => ({ id, name })),
      fields,
      ({ name }) => name,
    ),
  ),
  reply(choices.findCoursesOf, ({ school, fields }) =>
    found(
      school.courses
        .filter(({ id }) => packageFor(school, { courseId: id }, Number(fields.student_id)))
        .map(({ id, name }) => ({ id, name })),
      fields,
      ({ name }) => name,
    ),
  ),
  reply(choices.findPackagesOf, ({ school, fields }) => {
    const courseId = Number(fields.course_id)
    const rows = packagesOf(school, { courseId }, Number(fields.student_id)).map((bought) => ({
      id: bought.id,
      detail_id: bought.id,
      name: bought.packageName,
      count: bought.count,
      coursename: school.courses.find(({ id }) => id === courseId)?.name,
      validityTimeStr: bought.validityTime.slice(0, 10),
    }))
    return found(rows, fields, ({ name }) => name)
  }),
  reply(choices.findCampuses, ({ school, fields }) => ({
    page: school.campuses
      .filter(({ orgName }) => orgName.includes(fields.searchData))
      .map(({ orgId, orgName }) => ({ id: orgId, orgName })),
  })),
  reply(choices.findMakeupLessons, ({ school, fields }) => {
    const rows = school.lessons
      .filter(
        ({ orgId, finished, endTime }) => orgId === Number(fields.org_id) && !finished && endTime > now(),
      )
      .map((lesson) => ({ ...describeLesson(school, lesson), id: lesson.id }))
      .sort((a, b) => a.date_summary.localeCompare(b.date_summary))
    return found(rows, fields, ({ teacher_name }) => teacher_name)
  }),
  reply(choices.checkMakeupLesson, ({ school, fields }) => {
    const lesson = lessonOf(school, fields.schedule_id)
    const studentId = Number(fields.student_id)
    if (placeOf(lesson, studentId)) return { errcode: 2, msg: '该学员已在本节课的学员名单中，请另选课时。' }
    if (!packageFor(school, lesson, studentId)) return { errcode: 0 }
    const course = school.courses.find(({ id }) => id === lesson.courseId)!
    return {
      errcode: 1,
      msg: `本节课将消耗${course.name}课时`,
      course_id: course.id,
      course_name: course.name,
    }
  }),
]
