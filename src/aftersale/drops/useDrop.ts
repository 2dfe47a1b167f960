/** What both pages of a drop do: check it, and ask for it once. */
import { ref } from 'vue'
import { inDoubt } from '@/controls/forms/inDoubt'
import { useForm } from '@/controls/forms/useForm'
import { showModal, type ModalOptions } from '@/platform/prompts'
import { oneAtATime } from '@/platform/turns'
import { changedData } from '@/shell/changedData'
import { dropOrder, newTerms, wrongWith, type Dropped, type Terms } from './drop'
import { createDropOrder, type DropOrder } from './operations'

interface DropSettings {
  dropped: () => Dropped
  kind: (terms: Terms) => Pick<DropOrder, 'orderTypeHint' | 'target_value' | 'totalprice' | 'truetotalprice'>
  /** Asked before it is sent. */
  question?: string
  farewell: ModalOptions
}

const doubt = '网络异常，退课申请可能已经提交。请先到缴费订单中核对，避免重复提交。'

export function useDrop({ dropped, kind, question, farewell }: DropSettings) {
  const terms = ref(newTerms())
  const changes = () => ({ order: true, coursePackage: true, customer: dropped().studentId }) as const

  const form = useForm({
    save: () =>
      createDropOrder(dropOrder(dropped(), terms.value, kind(terms.value))).catch(inDoubt(doubt, changes())),
    saved: () => changedData(changes()),
    farewell,
  })

  const submit = oneAtATime(async () => {
    const wrong = wrongWith(dropped(), terms.value)
    if (wrong) return void (await showModal({ title: '错误提示', content: wrong }))
    if (question && !(await showModal({ content: question, showCancel: true }))) return
    await form.submit()
  })

  return { terms, submit, done: form.done }
}
