/** Stock as the workbench shows it: one group for each goods name, with a line for each format. */
import type { StockLine } from '@/stock/data'

export interface GoodsGroup {
  name: string
  /** The amount is missing where none was ever counted. */
  lines: { format: string; amount?: number | null }[]
}

/** Groups stand in the order of their first lines. */
export function groupGoods(lines: StockLine[]): GoodsGroup[] {
  const groups = new Map<string, GoodsGroup>()
  for (const { product_name: name, product_format: format, checkOutAmount, total_amount } of lines) {
    const group = groups.get(name) ?? { name, lines: [] }
    group.lines.push({ format, amount: checkOutAmount || total_amount })
    groups.set(name, group)
  }
  return [...groups.values()]
}

export interface AmountText {
  text: string
  /** Nothing is left, or less than nothing. */
  warns?: boolean
  isShort?: boolean
}

export function stockText(amount?: number | null): AmountText {
  if (amount && amount < 0) return { text: `缺货 ${-amount} 件`, warns: true, isShort: true }
  return { text: `库存 ${amount ?? 0} 件`, warns: amount === 0 }
}

/** Sales are taken out of stock, so their amounts are negative. */
export const soldText = (amount?: number | null): AmountText => ({
  text: amount && amount > 0 ? '' : `出库 ${Math.abs(amount ?? 0)} 件`,
})
