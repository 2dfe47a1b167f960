import { shallowRef } from 'vue'
import { useLoad } from '@/controls/useLoad'
import { findLessonDetails } from './operations'
import { teachingContent, type TeachingContent } from './teachingContent'

/** What was taught in the lesson that a page works on. Another lesson begins with its own, and nothing of the former. */
export function useLessonContent() {
  const content = shallowRef<TeachingContent>()
  let id = 0
  const details = useLoad(async () => {
    const mine = content.value!
    const found = await findLessonDetails({ schedule_id: id })
    mine.take(found)
    return found
  })

  return {
    content,
    details,
    open(schedule_id: number) {
      id = schedule_id
      content.value = teachingContent(schedule_id)
      details.clear()
      void details.reload()
    },
    /** Why the lesson cannot be counted yet, as the user is told it. */
    missing() {
      if (!details.ready) return '课时尚未加载，请稍后再试'
      if (!content.value!.text) return '请添加教学内容'
      const needsPicture = details.data!.attendance_upload_image !== 0
      return needsPicture && !content.value!.pictures.length ? '请添加教学内容图片' : undefined
    },
  }
}
export type LessonContent = ReturnType<typeof useLessonContent>
