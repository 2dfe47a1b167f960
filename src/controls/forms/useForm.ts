/** What every form does: its record, its checks and its save. */
import { ref, type Ref } from 'vue'
import { staying, usePage } from '@/platform/page'
import { hideMask, showMask, showModal, showToast, type ModalOptions } from '@/platform/prompts'
import { NoAnswer } from '@/platform/requests'
import { oneAtATime } from '@/platform/turns'
import { changedData, type Changes } from '@/shell/changedData'
import { copyOf, isGone, merge } from '@/shell/merge'
import { Complaint, tellFailure } from '@/shell/operation'
import { useLoad, type Loading } from '../page/useLoad'
import { usePageUploads } from '../uploads/pageUploads'
import { changedMeanwhile, mustBeAsSeen, type Subject } from './asSeen'
import { useFaults, type Fault } from './faults'
import { lostAnswer, resending } from './resending'

export interface FormSettings<A> {
  /** Brings the record into the form. Until it has succeeded the form stays locked; a new record needs none. */
  load?: () => Promise<unknown>
  /**
   * What `load` fills and the user changes, of a record that exists. Each save reads it again first and changes only what he
   * has touched; what others have saved meanwhile stays.
   */
  keeps?: readonly Ref<unknown>[]
  /** The first thing wrong with what was typed. The user is told it at its field. */
  validate?: () => Fault | undefined
  /** What the form is about, where its save hangs on how that stands: it is read again first. */
  about?: Subject
  save: () => Promise<A>
  /**
   * Saving the same twice does no harm, as where a record that exists is changed. Any other save that gets no answer may
   * have made something: the user is warned, and asked before it is sent again.
   */
  repeatable?: boolean
  /** What may be there without an answer, and where to look: "作业可能已经布置，请先到作业列表中核对。" */
  doubt?: string
  /** The records that a save changes. Whoever shows them loads them again, also when no answer came. */
  changes?: () => Changes
  /**
   * Tells other pages what else has changed. It runs as soon as the server has saved, also when the user has gone back
   * meanwhile: an event of a component that is gone would reach nobody.
   */
  saved?: (answer: A) => unknown
  /** What the user is told after a save; then the page closes. Without it the form stays, and its host goes on. */
  farewell?: string | ModalOptions | ((answer: A) => string | ModalOptions)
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
  const { back } = usePage()
  const tellFault = useFaults()
  const { keeps = [] } = settings
  /** How the record stood when it was last read. */
  let before: unknown[] = []
  const held = () => keeps.map((part) => copyOf(part.value))
  const record = useLoad(async () => {
    await settings.load?.()
    before = held()
  }, settings.noAnswer)

  /** Tells whether something that the user was changing is there no more. */
  async function mergeWithOthers(): Promise<boolean> {
    if (!keeps.length || !settings.load) return false
    const mine = held()
    try {
      await settings.load()
      const now = held()
      keeps.forEach((part, place) => (part.value = copyOf(merge(before[place], mine[place], now[place]))))
      const hasLost = mine.some((part, place) => isGone(before[place], part, now[place]))
      before = now
      return hasLost
    } catch (error) {
      keeps.forEach((part, place) => (part.value = mine[place]))
      throw error
    }
  }
  const { allStored, awaitUpload } = usePageUploads()
  const done = ref(false)
  const again = resending()
  const tellChanges = () => settings.changes && changedData(settings.changes())

  const submit = oneAtATime(async (): Promise<A | undefined> => {
    if (done.value) return undefined
    if (!record.ready) return void showToast('内容尚未加载，请稍后再试')
    if (!(await allStored())) return undefined
    const wrong = settings.validate?.()
    if (wrong) return void tellFault(wrong)
    const { repeatable, doubt } = settings
    if (!repeatable && !(await again.mayGo(doubt))) return undefined
    const isHere = staying()
    showMask(settings.saving ?? '保存中')
    let answer: A
    try {
      const hasLost = await (settings.about ? mustBeAsSeen(settings.about) : mergeWithOthers()).finally(
        hideMask,
      )
      if (!isHere()) return undefined
      if (hasLost) throw changedMeanwhile()
      const wrongNow = keeps.length ? settings.validate?.() : undefined
      if (wrongNow) return void tellFault(wrongNow)
      showMask(settings.saving ?? '保存中')
      answer = await settings.save().finally(hideMask)
      before = held()
    } catch (error) {
      const isLost = error instanceof NoAnswer
      const title = settings.failureTitle ?? (isLost ? '' : '错误提示')
      again.failed(error)
      if (isLost) tellChanges()
      if (!(error instanceof Complaint)) void settings.about?.record.reload()
      await tellFailure({ title, noAnswer: settings.noAnswer })(
        isLost && (doubt || !repeatable) ? lostAnswer(doubt) : error,
      )
      return undefined
    }
    again.done()
    tellChanges()
    settings.saved?.(answer)
    const { farewell } = settings
    if (farewell !== undefined) {
      done.value = true
      const said = typeof farewell === 'function' ? farewell(answer) : farewell
      const modal = typeof said === 'string' ? { content: said } : said
      await showModal({ ...modal, content: modal.content || '保存成功。' })
      await back()
    }
    return answer
  })

  const standing = useLoad(async () => void (await (record.ready ? mergeWithOthers() : record.reload())))

  void record.reload()

  return {
    /** For `LoadState`. */
    record: record as Loading,
    submit,
    /** The form was saved and its page is about to close. */
    done,
    /** The same record, read again with what the user has changed left as it is. */
    standing,
    /** The user will be asked before the next save, so no other question is needed. */
    asksAgain: () => !settings.repeatable && again.isUnsure(),
    /** For what is stored without a control that sees to it. */
    awaitUpload,
  }
}
