/** Rules for work that takes a while. */
import { shallowRef } from 'vue'

/**
 * The newest wins. `const latest = newest()` once, then `await latest(promise)` each time: when a newer call was made
 * meanwhile, the older one gives nothing, whatever became of it.
 */
export function newest() {
  let turn = 0
  return async <T>(work: Promise<T>): Promise<T | undefined> => {
    const mine = ++turn
    try {
      const result = await work
      return mine === turn ? result : undefined
    } catch (error) {
      if (mine === turn) throw error
      return undefined
    }
  }
}

/** Lets the user go first: what he taps during a long piece of work is answered before the next begins. */
export const breathe = () => new Promise<void>((resolve) => setTimeout(resolve))

/** One at a time: while a call is out, further calls do nothing. `busy` tells whether one is. */
export function oneAtATime<A extends unknown[], T>(work: (...args: A) => Promise<T>) {
  const busy = shallowRef(false)
  async function run(...args: A): Promise<T | undefined> {
    if (busy.value) return undefined
    busy.value = true
    try {
      return await work(...args)
    } finally {
      busy.value = false
    }
  }
  return Object.assign(run, { busy })
}
