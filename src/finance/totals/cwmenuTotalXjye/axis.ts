/** The round number above or below all amounts: its first digit is one more than theirs. */
function roundBeyond(amount: number): number {
  const size = Math.abs(amount)
  const digit = Number(String(size)[0]) + 1
  let limit = digit
  while (limit < size) limit *= 10
  return amount < 0 ? -limit : limit
}

/** Between which values the axis of a chart of money runs. */
export function axisLimits(amounts: number[]): { min: number; max: number } {
  const [lowest, highest] = [Math.min(0, ...amounts), Math.max(0, ...amounts)]
  return {
    min: lowest && (lowest >= -10 ? -10 : roundBeyond(lowest)),
    max: highest ? roundBeyond(highest) : 10,
  }
}
