import { computed, ref } from 'vue'
import { hideMask, showMask, showToast } from '@/platform/prompts'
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
  failureTitle?: string
  noAnswer?: string
}

/**
 * A form over a record. Draw it inside `LoadState`. `submit()` gives the answer, or nothing when the form was not
 * saved: then the user has been told why, and everything typed is still there.
 */
export function useForm<A>(settings: FormSettings<A>) {
  const record = useLoad(async () => settings.load?.(), settings.noAnswer)
  const uploads = ref(0)
  let uploading: Promise<unknown> = Promise.resolve()

  const submit = oneAtATime(async (): Promise<A | undefined> => {
    if (!record.ready) return void showToast('内容尚未加载，请稍后再试')
    if (uploads.value) {
      showMask('上传中')
      await uploading
      hideMask()
    }
    const wrong = settings.validate?.()
    if (wrong) return void showToast(wrong)
    showMask(settings.saving ?? '保存中')
    try {
      return await settings.save().finally(hideMask)
    } catch (error) {
      await tellFailure({ title: settings.failureTitle ?? '错误提示', noAnswer: settings.noAnswer })(error)
      return undefined
    }
  })

  /** A save waits for the uploads that belong to it. */
  function awaitUpload(upload: Promise<unknown>): void {
    uploads.value++
    const settled = upload.catch(() => {}).finally(() => uploads.value--)
    uploading = Promise.all([uploading, settled])
  }

  void record.reload()

  return {
    /** For `LoadState`. */
    record: record as Loading,
    submit,
    saving: submit.busy,
    uploading: computed(() => uploads.value > 0),
    awaitUpload,
  }
}
