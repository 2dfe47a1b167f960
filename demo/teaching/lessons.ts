/** How the school tells of its lessons, wherever it does. */
import dayjs from 'dayjs'
import { Refused, type School } from '../school'
import { staffName } from '../shell/people'
import type { Lesson } from './records'

/** Lessons with fewer students have room for guests. */
export const capacity = 6

/** The attendance of one student in one lesson has no record of its own. */
export const attendanceId = (lessonId: number, studentId: number) => lessonId * 100_000 + studentId
export const studentAttending = (attendance: string) => Number(attendance) % 100_000
export const lessonAttended = ({ lessons }: School, attendance: string) =>
  lessons.find(({ id }) => id === Math.floor(Number(attendance) / 100_000))

export function classOf({ classes }: School, { classId }: Pick<Lesson, 'classId'>) {
  const room = classes.find(({ id }) => id === classId)
  if (!room) throw new Refused('班级不存在或已被删除')
  return room
}

/** A lesson in the fields that every answer about lessons draws from. */
export function describeLesson(school: School, lesson: Lesson) {
  const room = classOf(school, lesson)
  const start = dayjs(lesson.startTime)
  const part = start.hour() < 12 ? '上午' : start.hour() < 18 ? '下午' : '晚上'
  const hours = `${start.format('HH:mm')}-${dayjs(lesson.endTime).format('HH:mm')}`
  return {
    course_id: room.courseId,
    course_name: school.courses.find(({ id }) => id === room.courseId)!.name,
    class_id: room.id,
    class_name: room.name,
    teacher_id: room.teacherId,
    teacher_name: staffName(school, room.teacherId),
    room_name: `${room.courseId - 50}0${room.id % 3}教室`,
    sys_org_name: school.campuses.find(({ orgId }) => orgId === room.orgId)!.orgName,
    date_summary: start.format('YYYY-MM-DD'),
    day_summary: `星期${'日一二三四五六'[start.day()]}`,
    time_range: `${part} ${hours}`,
    time_range_summary: part,
    time_summary: hours,
  }
}
