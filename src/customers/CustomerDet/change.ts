import { hideMask, showMask, showToast } from '@/platform/prompts'
import { oneAtATime } from '@/platform/turns'
import { failureText, tellFailure } from '@/shell/operation'

/** Ways to tell that a change failed. */
export const inToast = (error: unknown) => showToast(failureText(error, '服务器开小差了，请稍后再试'))
export const inModal = tellFailure({ title: '错误提示' })

/** Sends changes of a record one at a time. Gives whether the server made the change; else the user was told why. */
export const changeSender = () =>
  oneAtATime(
    async (
      send: () => Promise<unknown>,
      { mask = '提交中', tell = inToast }: { mask?: string; tell?: (error: unknown) => unknown } = {},
    ): Promise<boolean> => {
      showMask(mask)
      try {
        await send().finally(hideMask)
        return true
      } catch (error) {
        await tell(error)
        return false
      }
    },
  )
