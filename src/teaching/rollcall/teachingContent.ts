import { reactive } from 'vue'
import { merge } from '@/shell/merge'
import { Complaint } from '@/shell/operation'
import { findLessonDetails, saveTeachingContent, type LessonDetails } from './operations'

export const mostPictures = 3
const listOf = (paths: string) => paths.split(',').filter(Boolean)

/** What was taught in one lesson, as the user writes it. */
export function teachingContent(schedule_id: number) {
  const held = reactive({ text: '', pictures: [] as string[] })
  let stored = { teaching_content: '', teaching_images: '' }
  const fields = () => ({ teaching_content: held.text, teaching_images: held.pictures.join(',') })
  const isStored = () => JSON.stringify(fields()) === JSON.stringify(stored)

  function take({ data: { teaching_content, teaching_images } }: Pick<LessonDetails, 'data'>) {
    held.text = merge(stored.teaching_content, held.text, teaching_content)
    held.pictures = merge(listOf(stored.teaching_images), [...held.pictures], listOf(teaching_images))
    stored = { teaching_content, teaching_images }
  }

  return Object.assign(held, {
    fields,
    /** Takes what the server holds, with what was written, added or removed here. */
    take,
    /** Reads it again, before it is sent whole: an assistant may have written something too. */
    async renew() {
      take(await findLessonDetails({ schedule_id }))
      if (held.pictures.length > mostPictures)
        throw new Complaint(`教学图片最多${mostPictures}张，请核对后再提交`)
    },
    isStored,
    /** Gives what the server says about it. */
    async store(): Promise<string> {
      await this.renew()
      const sent = fields()
      const { msg } = await saveTeachingContent({ schedule_id, ...sent })
      stored = sent
      return msg
    },
  })
}
export type TeachingContent = ReturnType<typeof teachingContent>
