/** The lessons that are to come, as somebody has planned them. */
import { weekDay } from '../../src/teaching/lessons/lessonTime'
import type { SchedulePlan } from '../../src/teaching/scheduling/plan'
import type { School } from '../school'
import { staffName } from '../shell/people'
import { obstacleTo, schedule } from '../teaching/plans'
import type { Classroom } from '../teaching/records'

/** When lessons are held; the first three are the usual times. */
export const hours = [
  ['08:30', '10:00'],
  ['13:00', '14:30'],
  ['17:00', '18:30'],
  ['10:10', '11:40'],
  ['15:00', '16:30'],
  ['19:00', '20:30'],
] as const

/**
 * Four more weeks of a class, at its usual time or another when its teacher and room are free. Weekdays count from 1 for
 * Monday.
 */
export function planAhead(
  school: School,
  room: Classroom,
  { weekday, usual, from }: { weekday: number; usual: number; from: string },
): void {
  const plans = [...hours.slice(usual), ...hours.slice(0, usual)].map((clocks) =>
    planFor(school, room, weekday, clocks, from),
  )
  const free = plans.find((plan) => !obstacleTo(school, plan))
  if (free) schedule(school, free)
}

function planFor(
  school: School,
  room: Classroom,
  weekday: number,
  [start, end]: readonly [string, string],
  begin_date: string,
): SchedulePlan {
  const [course] = school.courses.filter(({ id }) => room.courseIds.includes(id))
  const { id = 0, name = '', duration = 0 } = course ?? {}
  const teacher = staffName(school, room.teacherId)
  const slot = {
    class_duration: duration,
    week_index: weekday,
    week_day: weekDay(weekday),
    teacher_name: teacher,
    teacher_id: room.teacherId,
    schedule_location_name: '',
    student_json: '',
    room_name: school.rooms.find((one) => one.id === room.roomId)?.name ?? '',
    room_id: room.roomId,
    class_time: `${start} - ${end}`,
    start_time: start,
    stop_time: end,
    class_hour: JSON.stringify([{ name, id, class_duration: duration, class_hour: 1 }]),
  }
  return {
    course_ids: String(id),
    course_id: '',
    course_name: name,
    schedule_type: '0',
    class_id: room.id,
    class_name: room.name,
    class_capacity: room.capacity,
    classStudents: room.studentIds.map((student_id) => ({ student_id })),
    assistants: [],
    sys_org_id: room.orgId,
    sys_org_name: '',
    teacher_id: room.teacherId,
    class_teacher: teacher,
    begin_date,
    scheduleType: 0,
    course_count: 4,
    classTimes: [slot],
    remark: '',
    open_make_appointment: 1,
    open_no_student: 0,
    skipHoliday: 0,
    changeScheduleTimeInfos: {},
    commandId: 0,
  }
}
