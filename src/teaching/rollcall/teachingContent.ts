import { reactive } from 'vue'
import { saveTeachingContent, type LessonDetails } from './operations'

/** What was taught in one lesson, as the user writes it. */
export function teachingContent(schedule_id: number) {
  const held = reactive({ text: '', pictures: [] as string[] })
  let stored = { teaching_content: '', teaching_images: '' }
  const fields = () => ({ teaching_content: held.text, teaching_images: held.pictures.join(',') })
  const isStored = () => JSON.stringify(fields()) === JSON.stringify(stored)

  return Object.assign(held, {
    fields,
    /** Takes what the server holds, but never over something that was written or removed here. */
    take({ data: { teaching_content, teaching_images } }: Pick<LessonDetails, 'data'>) {
      const now = fields()
      if (now.teaching_content === stored.teaching_content) held.text = teaching_content
      if (now.teaching_images === stored.teaching_images)
        held.pictures = teaching_images.split(',').filter(Boolean)
      stored = { teaching_content, teaching_images }
    },
    isStored,
    /** Gives what the server says about it. */
    async store(): Promise<string> {
      const sent = fields()
      const { msg } = await saveTeachingContent({ schedule_id, ...sent })
      stored = sent
      return msg
    },
  })
}
export type TeachingContent = ReturnType<typeof teachingContent>
