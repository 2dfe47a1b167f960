import { onLoad, usePage } from '@/platform/page'
import { showModal } from '@/platform/prompts'

/** A page about attended lessons is nothing without them: it says so, and closes. */
export function needAttendances(ids: string | undefined): string {
  const { back } = usePage()
  onLoad(async () => {
    if (ids) return
    await showModal({ content: '参数错误' })
    await back()
  })
  return ids ?? ''
}
