/** What can be done with a lesson, wherever it is shown. Pages that show lessons hear of changes by `onChangedData`. */
import type { Ref } from 'vue'
import { attempts } from '@/controls/forms/attempt'
import { showModal, showOver, showToast } from '@/platform/prompts'
import { changedData } from '@/shell/changedData'
import { successText } from '@/shell/operation'
import LessonEditor from './LessonEditor.vue'
import { cancelLesson, checkBookings, findCourse, tellLesson, type CourseSchedule } from './operations'
import { mustStandAsSeen } from './standing'

/** Where the teacher of a lesson may be changed, and how he is looked for. */
export interface TeacherSearch {
  /** The campuses that a search looks in; without a text, or without them, it is the lesson's own. */
  orgIds?: () => string
  /** The search text, shared with the page's own filter. */
  text?: Ref<string>
}

const attempt = attempts()

export async function editLesson(lesson: CourseSchedule, teachers?: TeacherSearch): Promise<void> {
  let duration = 0
  const load = async () => {
    duration = (await findCourse({ courseid: lesson.course_id })).data.class_duration
  }
  if (await attempt(load, { mask: '加载中', tell: tellLesson, reads: true }))
    await showOver(LessonEditor, { lesson, duration, teachers })
}

/**
 * Asks whether students have booked some lessons: what the server says of them when they have, and empty when not.
 * Nothing when that could not be found out; the user has been told, and the lessons must stay.
 */
export async function findBookings(
  lessons: Parameters<typeof checkBookings>[0],
): Promise<string | undefined> {
  let booked = ''
  const check = async () => {
    const { code, msg } = await checkBookings(lessons)
    if (code === 1) booked = msg || '已有学员约课'
  }
  return (await attempt(check, { mask: '加载中', tell: tellLesson, reads: true })) ? booked : undefined
}

/** A refusal too may mean that the lesson is no longer what the page shows. */
export async function askToCancel(lesson: CourseSchedule): Promise<void> {
  const { id } = lesson
  if (!(await showModal({ title: '提示', content: '确认取消排课？', showCancel: true }))) return
  const booked = await findBookings({ schedule_ids: id })
  if (booked === undefined) return
  const content = '这节排课已有学员约课是否继续取消排课？取消排课将会发送取消约课消息给学员'
  if (booked && !(await showModal({ title: '提示', content, showCancel: true }))) return
  let said = ''
  const cancel = async (stay: () => void) => {
    await mustStandAsSeen(lesson)
    stay()
    said = successText(await cancelLesson({ schedule_id: id }))
  }
  const answered = () => changedData({ lesson: id })
  if (await attempt(cancel, { tell: tellLesson, answered }))
    showToast(said, { duration: 3000, position: 'bottom' })
}
