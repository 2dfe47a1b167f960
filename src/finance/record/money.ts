/** An amount in cents without idle zeros: "12.50" gives "12.5", "12.00" gives "12". */
export function renderMoney(text: string): string {
  if (text.endsWith('.00')) return text.slice(0, -3)
  return text.includes('.') && text.endsWith('0') ? text.slice(0, -1) : text
}
