/** Goods that were sold and are not there. */
import { storedOrg } from '@/controls/page/activeOrg'
import { findShortages, type StockLine } from '../record/operations'

/** Those of some sales that are still missing, however many they are. */
export async function shortagesOf(ids: string): Promise<StockLine[]> {
  const { orgId: orgids } = storedOrg()
  const fields = {
    ids,
    orgids,
    activeOrgids: orgids,
    pagesize: 10 as const,
    verifyStatus: 6 as const,
    productNameSearch: '',
    shopFormatName: '',
    duoGuiGeIndex: 0,
    yewuTypeIndex: 0,
    starttime: '',
    endtime: '',
    creatorid: 0,
  }
  const found = new Map<number, StockLine>()
  for (let page = 1, before = -1; before < found.size && ids; page++) {
    before = found.size
    const { data } = await findShortages({ ...fields, page })
    for (const line of data) found.set(line.id, line)
    if (data.length < fields.pagesize) break
  }
  return [...found.values()]
}
