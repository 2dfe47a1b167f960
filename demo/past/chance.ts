/** Chance that falls the same way at each start. */
export interface Chance {
  /** Whether something happens that does so in this part of all cases. */
  happens: (part: number) => boolean
  /** A whole number, both ends included. */
  between: (least: number, most: number) => number
  of: <T>(list: readonly T[]) => T
  /** Like `of`, where some come up more often than others. */
  byWeight: <T>(list: readonly (readonly [one: T, weight: number])[]) => T
}

export function chance(seed: number): Chance {
  let state = seed
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296
  }
  const between = (least: number, most: number) => least + Math.floor(next() * (most - least + 1))
  return {
    happens: (part) => next() < part,
    between,
    of: (list) => list[between(0, list.length - 1)]!,
    byWeight(list) {
      let left = next() * list.reduce((sum, [, weight]) => sum + weight, 0)
      return (list.find(([, weight]) => (left -= weight) < 0) ?? list[0]!)[0]
    },
  }
}
