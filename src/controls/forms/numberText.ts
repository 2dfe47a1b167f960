/** Reads numbers as they are typed. */
import { $parseNumber } from '@/shell/numbers'

export interface NumberRule {
  /** How many decimals may be typed. */
  decimals?: number
  /** Anything above becomes this while it is typed. */
  max?: number
}

/** Whether something was typed into a text, rather than another text put in its place. */
function isInserted(before: string, typed: string): boolean {
  let same = 0
  while (same < before.length && before[same] === typed[same]) same++
  return same < typed.length && before !== '' && typed.endsWith(before.slice(same))
}

/**
 * What remains of a typed text: a number, perhaps not finished, so that "12." can become 12.5. A key that makes it none
 * leaves the text as it stood before.
 */
export function numberText(typed: string, { decimals = 2, max }: NumberRule = {}, before = ''): string {
  // What is typed behind a 0 that stood there takes its place.
  const given = typed.trim().replace(/^0+(?=\d)/, '')
  const pattern = decimals ? new RegExp(`^\\d+(\\.\\d{0,${decimals}})?`) : /^\d+/
  const kept = pattern.exec(given)?.[0] ?? ''
  const text = kept !== given && isInserted(before, typed) ? before : kept
  return max !== undefined && Number(text) > max ? String(max) : text
}

/** One step up or down, never past a bound. */
export const stepped = (value: number, by: number, min = 0, max = Infinity) =>
  Math.min(max, Math.max(min, $parseNumber(value + by)))
