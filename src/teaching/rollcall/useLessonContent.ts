import { shallowRef } from 'vue'
import { useLoad } from '@/controls/page/useLoad'
import { findLessonDetails } from './operations'
import { teachingContent, type TeachingContent } from './teachingContent'

/** What must be there before the lesson is counted. */
const toCount = { text: '请添加教学内容', pictures: '请添加教学内容图片' }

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
    /** What is still to be written, as the user is told it; a part without a text may be missing. */
    missing(texts: Partial<typeof toCount> = toCount) {
      if (!details.ready) return '课时尚未加载，请稍后再试'
      if (!content.value!.text) return texts.text
      const needsPicture = details.data!.attendance_upload_image !== 0
      return needsPicture && !content.value!.pictures.length ? texts.pictures : undefined
    },
  }
}
export type LessonContent = ReturnType<typeof useLessonContent>
