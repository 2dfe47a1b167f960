import { $parseNumber } from '@/shell/numbers'

export interface NumberRule {
  /** How many decimals may be typed. */
  decimals?: number
  /** Anything above becomes this while it is typed. */
  max?: number
}

/** What remains of a typed text: a number, perhaps not finished, so that "12." can become 12.5. */
export function numberText(typed: string, { decimals = 2, max }: NumberRule = {}): string {
  const pattern = decimals ? new RegExp(`^\\d+(\\.\\d{0,${decimals}})?`) : /^\d+/
  const text = pattern.exec(typed.trim())?.[0] ?? ''
  return max !== undefined && Number(text) > max ? String(max) : text
}

/** One step up or down, never past a bound. */
export const stepped = (value: number, by: number, min = 0, max = Infinity) =>
  Math.min(max, Math.max(min, $parseNumber(value + by)))
