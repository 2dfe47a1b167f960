/** Choosing what a student gives up. */
import { pickRow } from '@/controls/pickers/pickRow'
import { lessonsLeft } from './drop'
import { findStudentCourses, findStudentPackages } from './operations'

/** Neither list can be searched, and both come whole. */
const wholeList = { placeholder: '', emptyText: '没有找到数据', endText: '' }

export const epOfCourseChoose = (student_id: number, value: { id: number }) =>
  pickRow({
    ...wholeList,
    title: '请选择课程',
    value,
    async find() {
      const { rows } = await findStudentCourses({ searchData: '', student_id })
      const kindOf = (courseType: number) => (courseType === 1 ? '集体班' : '私教班')
      return {
        rows: rows.map((row) => ({
          ...row,
          note: `科目：${row.subjectName}；类型：${kindOf(row.courseType)}`,
        })),
      }
    },
  })

export const epOfCoursePackageChoose = (student_id: number, course_id: number, value: { id: number }) =>
  pickRow({
    ...wholeList,
    title: '请选择课包',
    value,
    async find() {
      const asked = { searchData: '', course_id, student_id, course_type: 0 } as const
      const { rows } = await findStudentPackages(asked)
      return {
        rows: rows.map((row) => ({
          ...row,
          name: row.packageName,
          note: `课时：${lessonsLeft(row)}；价值：${row.left_value}`,
        })),
      }
    },
  })
