import { shallowRef } from 'vue'
import { hideMask, showMask, showToast } from '@/platform/prompts'
import { NoAnswer } from '@/platform/requests'
import { oneAtATime } from '@/platform/turns'
import { tellFailure } from '@/shell/operation'
import { useLoad, type Loading } from './useLoad'

export interface FormSettings<A> {
  /** Brings the record into the form. Until it has succeeded the form stays locked; a new record needs none. */
  load?: () => Promise<unknown>
  /** The first thing wrong with what was typed, as the user is told it. */
  validate?: () => string | undefined
  save: () => Promise<A>
  /** The mask's text while the save is out. */
  saving?: string
  /** Above what a failed save tells. Unless it is given, a refusal has one and a missing answer has none. */
  failureTitle?: string
  noAnswer?: string
}

/**
 * A form over a record. Draw it inside `LoadState`. `submit()` gives the answer, or nothing when the form was not
 * saved: then the user has been told why, and everything typed is still there.
 */
export function useForm<A>(settings: FormSettings<A>) {
  const record = useLoad(async () => settings.load?.(), settings.noAnswer)
  const uploads = shallowRef<Promise<boolean>[]>([])

  const submit = oneAtATime(async (): Promise<A | undefined> => {
    if (!record.ready) return void showToast('内容尚未加载，请稍后再试')
    if (uploads.value.length) {
      showMask('上传中')
      const stored = await Promise.all(uploads.value).finally(hideMask)
      // The user has been told what failed, and decides whether to save without it.
      if (stored.includes(false)) return undefined
    }
    const wrong = settings.validate?.()
    if (wrong) return void showToast(wrong)
    showMask(settings.saving ?? '保存中')
    try {
      return await settings.save().finally(hideMask)
    } catch (error) {
      const title = settings.failureTitle ?? (error instanceof NoAnswer ? '' : '错误提示')
      await tellFailure({ title, noAnswer: settings.noAnswer })(error)
      return undefined
    }
  })

  /** A save waits for the uploads that belong to it. They give false when something could not be stored. */
  function awaitUpload(upload: Promise<boolean>): void {
    const settled = upload.catch(() => false)
    uploads.value = [...uploads.value, settled]
    void settled.then(() => (uploads.value = uploads.value.filter((one) => one !== settled)))
  }

  void record.reload()

  return {
    /** For `LoadState`. */
    record: record as Loading,
    submit,
    awaitUpload,
  }
}
