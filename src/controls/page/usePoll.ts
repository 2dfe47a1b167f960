/** Asks the server again and again while a page is open. */
import { onBeforeUnmount } from 'vue'
import { ignoreFailure } from '@/shell/operation'

/**
 * Asks again and again, `wait` milliseconds after each answer, until one is the last. A lost or refused answer is asked
 * for again. It rests while the app is in the background, and ends with the component that it belongs to.
 */
export function usePoll<A>(wait: number, ask: () => Promise<A>, isLast: (answer: A) => boolean) {
  let turn = 0
  let gone = false
  let endPause = () => {}

  const pause = () =>
    new Promise<void>((resolve) => {
      const timer = setTimeout(resolve, wait)
      endPause = () => {
        clearTimeout(timer)
        resolve()
      }
    })

  function stop() {
    turn++
    endPause()
  }

  /** Gives the last answer; nothing when it was stopped, or started anew, before that. */
  async function start(): Promise<A | undefined> {
    stop()
    const mine = turn
    while (!gone) {
      await pause()
      if (mine !== turn) return undefined
      if (document.hidden) continue
      const answer = await ask().catch(ignoreFailure)
      if (mine !== turn) return undefined
      if (answer !== undefined && isLast(answer)) return answer
    }
    return undefined
  }

  onBeforeUnmount(() => {
    gone = true
    stop()
  })
  return { start, stop }
}
