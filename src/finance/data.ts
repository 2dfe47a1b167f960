/** What other areas use of the money: the vouchers behind a figure of the tuition. */
import { tuition } from './totals/tables'

/** What the list of these vouchers is opened with, beside the period. */
export function vouchersBehind(figure: '新签收入' | '续费收入') {
  const { title, ...filters } = tuition.business.find((line) => line.figure === figure)!.vouchers!
  return { pagedata: title, ...filters, type: tuition.type }
}
