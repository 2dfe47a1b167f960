/** Lessons that a student had outside the timetable. Once recorded they count like any other. */
import dayjs from 'dayjs'
import { accSub } from '../../src/shell/numbers'
import { minutesBetween, recordedHours } from '../../src/teaching/lessons/lessonTime'
import * as rollcall from '../../src/teaching/rollcall/operations'
import { packagesOf } from '../orders/packages'
import { Refused, reply } from '../school'
import { now } from '../time'
import { endOn, nextLessonId, placeOf } from './lessons'

export default [
  reply(rollcall.findStudentCourse, ({ school, fields }) => {
    const student = school.customers.find(({ id }) => id === Number(fields.studentId))
    if (!student) throw new Refused('学员不存在')
    const { org_id, orgName, name, tel, sex } = student
    const course = school.courses.find(({ id }) => id === Number(fields.courseId))
    return {
      studentInfo: { org_id, orgName, name, tel, sex: Number(sex) },
      courseInfo: course && { name: course.name, class_duration: course.duration },
    }
  }),
  reply(rollcall.findClasses, ({ school, fields }) => ({
    data: school.classes
      .filter(({ orgId }) => orgId === Number(fields.org_id))
      .filter(({ courseIds, finished }) => courseIds.includes(Number(fields.course_id)) && !finished)
      .map(({ id, name }) => ({ id, class_name: name })),
  })),
  reply(rollcall.saveAttendance, ({ school, fields }) => {
    const studentId = Number(fields.studentId)
    const courseId = Number(fields.courseId)
    const day = dayjs(fields.start_date).format('YYYY-MM-DD')
    if (day > dayjs().format('YYYY-MM-DD')) throw new Refused('上课日期不能晚于今天')
    const startTime = `${day} ${fields.start_time.padStart(5, '0')}:00`
    const endTime = endOn(day, fields.stop_time)
    const isTwice = school.lessons.some(
      (one) =>
        (placeOf(one, studentId)?.status ?? -1) >= 0 && one.startTime < endTime && startTime < one.endTime,
    )
    if (isTwice) throw new Refused('该学员在此时间已有上课记录')

    const { duration = 0 } = school.courses.find(({ id }) => id === courseId) ?? {}
    const hours = Number(recordedHours(minutesBetween(fields.start_time, fields.stop_time), duration))
    const bought = packagesOf(school, { courseId }, studentId).find(
      ({ left, unlimited }) => unlimited || left >= hours,
    )
    if (!bought) throw new Refused('学员课时不足')
    if (!bought.unlimited) bought.left = accSub(bought.left, hours)
    school.lessons.push({
      id: nextLessonId(school),
      classId: 0,
      courseId,
      startTime,
      endTime,
      hours,
      teacherId: Number(fields.teacher_id),
      assistantIds: [],
      orgId: Number(fields.org_id),
      roomId: Number(fields.room_id),
      locationId: 0,
      remark: '',
      closed: true,
      places: [{ studentId, status: 0, hours, packageId: bought.id, countedAt: now() }],
      finished: true,
    })
    return {}
  }),
]
