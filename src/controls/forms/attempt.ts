import { hideMask, showMask, showToast } from '@/platform/prompts'
import { oneAtATime } from '@/platform/turns'
import { failureText, tellFailure } from '@/shell/operation'

/** Ways to tell of a failure. */
export const inToast = (error: unknown) => showToast(failureText(error, '服务器开小差了，请稍后再试'))
export const inModal = tellFailure({ title: '错误提示' })

/** Makes requests one at a time, under the mask. Gives whether they succeeded; when not, the user was told why. */
export const attempts = () =>
  oneAtATime(
    async (
      request: () => Promise<unknown>,
      { mask = '提交中', tell = inToast }: { mask?: string; tell?: (error: unknown) => unknown } = {},
    ): Promise<boolean> => {
      showMask(mask)
      try {
        await request().finally(hideMask)
        return true
      } catch (error) {
        await tell(error)
        return false
      }
    },
  )
