/** Below how many pieces the school wants to be warned. */
import { findStockWarn } from '../record/operations'

export async function loadWarning(orgids?: string): Promise<number> {
  const { data } = await findStockWarn({ orgids }, orgids === undefined ? { session: 'whole' } : {})
  const found = Array.isArray(data) ? data[0] : data
  return Number(found?.stock_warn) || 0
}
