/** Two rules for work that takes a while. */
import { shallowRef } from 'vue'

/**
 * The newest wins. `const latest = newest()` once, then `await latest(promise)` each time: when a newer call was
 * made meanwhile, the older one never settles, so nothing after its `await` runs, not even its `finally`.
 */
export function newest() {
  let turn = 0
  return <T>(work: Promise<T>): Promise<T> => {
    const mine = ++turn
    return new Promise((resolve, reject) => {
      work.then(
        (value) => mine === turn && resolve(value),
        (error) => mine === turn && reject(error),
      )
    })
  }
}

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
