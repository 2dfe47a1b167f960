import { $parseNumber } from '@/shell/numbers'

/** "12.50"; an amount that is missing counts as none. */
export const cents = (amount: unknown) => $parseNumber(amount).toFixed(2)

/** What a record is about: there a missing amount is not known. */
export const yuan = (amount: number | undefined) => (amount === undefined ? '—' : `￥${cents(amount)}`)

/** An amount in cents without idle zeros: "12.50" gives "12.5", "12.00" gives "12". */
export function renderMoney(text: string): string {
  if (text.endsWith('.00')) return text.slice(0, -3)
  return text.includes('.') && text.endsWith('0') ? text.slice(0, -1) : text
}
