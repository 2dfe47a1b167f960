/** Asks what is to be written down about the stock, and opens its form. */
import type { usePage } from '@/platform/page'
import { showChoices } from '@/platform/prompts'

const form = '/pages/stockManage/action/stockManageAction2CGRK'
const actions = [
  ['采购', `${form}?yewuType=0`],
  ['销售', '/pages/enrollPay/enrollPay'],
  ['调拨', `${form}?yewuType=6`],
  ['盘点', `${form}?yewuType=2`],
] as const

export async function startDocument(open: ReturnType<typeof usePage>['open']): Promise<void> {
  const action = await showChoices(actions, '提交出入库申请', undefined, ([text]) => text)
  if (action) await open(action[1])
}
