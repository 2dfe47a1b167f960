/** What can be done with a lesson, wherever it is shown. Pages that show lessons hear of changes by `onChangedData`. */
import type { Ref } from 'vue'
import { attempts } from '@/controls/attempt'
import { showModal, showOver, showToast } from '@/platform/prompts'
import { changedData } from '@/shell/changedData'
import { Refusal } from '@/shell/operation'
import LessonEditor from './LessonEditor.vue'
import { cancelLesson, checkBookings, findCourse, tellLesson, type CourseSchedule } from './operations'

/** Where the teacher of a lesson may be changed, and how he is looked for. */
export interface TeacherSearch {
  /** The campuses that a search looks in; without a text it is the lesson's own. */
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
  if (await attempt(load, { mask: '加载中', tell: tellLesson }))
    await showOver(LessonEditor, { lesson, duration, teachers })
}

/** Whether lessons may go, which students may have booked. An unanswered check lets nothing through. */
export async function confirmBookings(lessonIds: number | string, question: string): Promise<boolean> {
  let booked = false
  const check = () =>
    checkBookings({ schedule_ids: lessonIds }).catch((error: unknown) => {
      if (!(error instanceof Refusal) || error.code !== 1) throw error
      booked = true
    })
  if (!(await attempt(check, { mask: '加载中', tell: tellLesson }))) return false
  return !booked || showModal({ title: '提示', content: question, showCancel: true })
}

export async function askToCancel({ id }: CourseSchedule): Promise<void> {
  if (!(await showModal({ title: '提示', content: '确认取消排课？', showCancel: true }))) return
  const question = '这节排课已有学员约课是否继续取消排课？取消排课将会发送取消约课消息给学员'
  if (!(await confirmBookings(id, question))) return
  let said = ''
  const cancel = async () => {
    said = (await cancelLesson({ schedule_id: id })).msg
    changedData({ lesson: id })
  }
  if (await attempt(cancel, { tell: tellLesson })) showToast(said, { duration: 3000, position: 'bottom' })
}
