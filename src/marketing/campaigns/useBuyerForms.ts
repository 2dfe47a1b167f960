import { parseList } from '@/controls/lists/parseList'
import { showOver } from '@/platform/prompts'
import { complete } from '@/shell/operation'
import { answersIn } from '../record/buyerForm'
import BuyerForm from './BuyerForm.vue'
import { findBuyerForm } from './operations'

const entry = { label: '', type: '', value: '' }
export type Entry = typeof entry

async function findEntries(orderid: number): Promise<Entry[]> {
  const { mpSetFormRecord, formStr } = await findBuyerForm({ orderid })
  const entries = mpSetFormRecord ? parseList(mpSetFormRecord.formListContent) : answersIn(formStr)
  return complete([entry], entries) as Entry[]
}

/** Shows what a buyer filled in. The last form is kept, so that a second look at it need not wait. */
export function useBuyerForms({ plain = false } = {}) {
  let last: { orderId: number; entries: Entry[] } | undefined
  return (orderId: number) => {
    const find = async () => {
      if (last?.orderId !== orderId) last = { orderId, entries: await findEntries(orderId) }
      return last.entries
    }
    return showOver(BuyerForm, { find, plain })
  }
}
