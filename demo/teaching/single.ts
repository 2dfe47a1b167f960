/** Lessons that are made one at a time, and lessons by who holds them. */
import dayjs from 'dayjs'
import * as held from '../../src/teaching/lessons/heldLessons'
import { lessonHours, minutesBetween } from '../../src/teaching/lessons/lessonTime'
import * as single from '../../src/teaching/lessons/singleLessons'
import { packageFor } from '../orders/packages'
import { Refused, reply, type School } from '../school'
import type { Staff } from '../shell/records'
import { asOneLine, attendeesOf, describeLesson, endOn, groupsOf, nextLessonId, waiting } from './lessons'
import type { Lesson } from './records'

const campusesOf = (school: School, ids: number[]) =>
  school.campuses
    .filter(({ orgId }) => ids.includes(orgId))
    .map(({ orgId, orgName }) => ({ id: orgId, orgName }))

const orgName = ({ campuses }: School, id: string | number) =>
  campuses.find(({ orgId }) => orgId === Number(id))?.orgName

const matches = (name: string, search = '') => (search && name.includes(search) ? 1 : 0)

/** The lessons of some days and campuses, by time. */
export function lessonsIn(
  school: School,
  fields: { start_date: string; stop_date: string; org_ids?: string },
) {
  const [from, to] = [dayjs(fields.start_date).startOf('day'), dayjs(fields.stop_date).endOf('day')]
  const campuses = fields.org_ids?.split(',').map(Number)
  return school.lessons
    .filter(({ startTime }) => from <= dayjs(startTime) && dayjs(startTime) <= to)
    .filter(({ orgId }) => !campuses || campuses.includes(orgId))
    .sort((a, b) => a.startTime.localeCompare(b.startTime))
}

function holdersAmong({ staff }: School, ids: number[], search: string): Staff[] {
  return staff.filter(({ userId, trueName }) => ids.includes(userId) && trueName.includes(search))
}

export default [
  reply(held.findHeldLessons, ({ school, user, fields }) => {
    const wanted = fields.showTeacherPicker === '1' ? Number(fields.selectedTeacherId) : user.userId
    const isWanted = (id: number) => wanted === -1 || id === wanted
    const describe = (lesson: Lesson) => {
      const told = describeLesson(school, lesson)
      return {
        id: lesson.id,
        ...told,
        assistant_count: lesson.assistantIds.length,
        group_teacher: told.assistantNames,
        att_student_count: attendeesOf(lesson).length,
      }
    }
    const lessons = lessonsIn(school, fields)
    const tell = (found: Lesson[]) =>
      groupsOf(found).map((group) => ({
        ...asOneLine(group, describe),
        course_name: group.map((one) => describe(one).course_name).join('、'),
      }))
    return fields.searchType === '1'
      ? { assistants: tell(lessons.filter(({ assistantIds }) => assistantIds.some(isWanted))) }
      : { data: tell(lessons.filter(({ teacherId }) => isWanted(teacherId))) }
  }),
  reply(held.findHolders, ({ school, fields }) => {
    const weekdays = fields.day_indexs.split(',').filter(Boolean).map(Number)
    const lessons = lessonsIn(school, fields).filter(
      ({ startTime }) => !weekdays.length || weekdays.includes(dayjs(startTime).day() || 7),
    )
    return fields.searchType === '1'
      ? {
          assistants: holdersAmong(
            school,
            lessons.flatMap(({ assistantIds }) => assistantIds),
            fields.search,
          ),
        }
      : {
          data: holdersAmong(
            school,
            lessons.map(({ teacherId }) => teacherId),
            fields.search,
          ),
        }
  }),
  reply(single.findCampuses, ({ school, user }) => ({ data: campusesOf(school, user.orgIds) })),
  reply(single.findCampusesOf, ({ school, fields }) => ({
    data: campusesOf(
      school,
      school.classes
        .filter(({ courseIds }) => courseIds.includes(Number(fields.course_id)))
        .map(({ orgId }) => orgId),
    ),
  })),
  reply(single.findCourses, ({ school, fields: { org_id, search = '', courseType } }) => ({
    data: school.courses
      .filter((course) => courseType !== '0' || course.private)
      .filter(({ name }) => name.includes(search))
      .map(({ id, name }) => ({
        id,
        name,
        sys_org_name: orgName(school, org_id),
        matchResult: matches(name, search),
      })),
  })),
  reply(single.findRunningClasses, ({ school, fields: { org_id, course_id, search } }) => ({
    data: school.classes
      .filter(({ orgId, courseIds }) => orgId === Number(org_id) && courseIds.includes(Number(course_id)))
      .filter(({ finished }) => !finished)
      .filter(({ name }) => name.includes(search))
      .map(({ id, name }) => ({
        id,
        class_name: name,
        sys_org_name: orgName(school, org_id),
        matchResult: matches(name, search),
      })),
  })),
  reply(single.findRoomsOf, ({ school, fields }) => ({
    data: school.rooms
      .filter(({ orgId }) => orgId === Number(fields.org_id))
      .map(({ id, name }) => ({ id, room_name: name })),
  })),
  reply(single.findStudentsOf, ({ school, fields }) => ({
    data: school.customers
      .filter(({ org_id }) => org_id === Number(fields.orgId))
      .filter(({ id }) => packageFor(school, { courseId: Number(fields.courseId) }, id))
      .map(({ id, name }) => ({ id, name })),
  })),
  reply(single.makeLesson, ({ school, fields, user }) => {
    const [courseId, classId, roomId, studentId] = [
      fields.course_id,
      fields.class_id,
      fields.room_id,
      fields.studentId,
    ].map((id) => Number(id ?? 0)) as [number, number, number, number]
    const startTime = `${fields.start_date} ${fields.start_time.padStart(5, '0')}:00`
    const endTime = endOn(fields.start_date, fields.stop_time)
    const clash = school.lessons.find(
      (one) => one.teacherId === user.userId && one.startTime < endTime && startTime < one.endTime,
    )
    if (clash) throw new Refused(`${user.trueName}在${clash.startTime.slice(5, 16)}已有课`)
    const { duration = 0 } = school.courses.find((one) => one.id === courseId) ?? {}
    const students = studentId
      ? [studentId]
      : (school.classes.find(({ id }) => id === classId)?.studentIds ?? [])
    if (fields.capacity && students.length > Number(fields.capacity))
      throw new Refused('上课人数上限小于班级人数')
    const id = nextLessonId(school)
    school.lessons.push({
      id,
      classId,
      courseId,
      roomId,
      startTime,
      endTime,
      teacherId: user.userId,
      assistantIds: [],
      orgId: Number(fields.sys_org_id),
      locationId: 0,
      hours: Number(lessonHours(minutesBetween(fields.start_time, fields.stop_time), duration)),
      remark: '',
      capacity: fields.courseType === '0' ? 1 : Number(fields.capacity) || undefined,
      closed: true,
      places: students.map(waiting),
      finished: false,
    })
    return { courseSchedule: { id } }
  }),
]
