/** Keeps others out of a warehouse while its goods are counted. */
import { nextTick, watch } from 'vue'
import { onUnload } from '@/platform/page'
import { showModal } from '@/platform/prompts'
import { readStored, store } from '@/platform/storage'
import { failureText, Refusal } from '@/shell/operation'
import { lockWarehouse } from './operations'

/** What this phone has locked: when the app is closed in the middle of a count, the next one frees it. */
const stored = 'lockedWarehouses'

/** Locks the warehouse that `wanted` names, and frees it for another one or when the page is left. */
export function useWarehouseLock(wanted: () => number) {
  const left = JSON.parse(readStored(stored) ?? '[]') as number[]
  /** What is locked; false where nobody knows whether it still is. */
  const held = new Map(left.map((id) => [id, false]))
  /** One after the other, so that no lock overtakes what is to undo it. */
  let queue = Promise.resolve()

  function note(warehouseId: number, isSure?: boolean) {
    if (isSure === undefined) held.delete(warehouseId)
    else held.set(warehouseId, isSure)
    store(stored, JSON.stringify([...held.keys()]))
  }

  async function set(warehouseId: number, isLock: 0 | 1, isTold = true) {
    if (isLock) note(warehouseId, false)
    try {
      await lockWarehouse({ warehouseId, isLock })
      note(warehouseId, isLock ? true : undefined)
    } catch (error) {
      if (error instanceof Refusal) note(warehouseId)
      const title = isLock ? '上锁失败。' : '解锁失败。'
      if (isTold) void showModal({ title, content: failureText(error) })
    }
  }

  let latest = 0
  function hold(warehouseId: number) {
    latest = warehouseId
    queue = queue.then(async () => {
      // While a bill is read again it names another warehouse for a moment.
      await nextTick()
      if (latest !== warehouseId) return
      for (const [former, isSure] of [...held]) {
        if (former === warehouseId) continue
        // Somebody else may have it by now: then it is refused, and stays his.
        if (!isSure) await set(former, 1, false)
        if (held.has(former)) await set(former, 0)
      }
      if (warehouseId && !held.get(warehouseId)) await set(warehouseId, 1)
    })
  }

  /** Leaves a warehouse locked, as that of a saved bill, and frees the one that the bill was about before. */
  function handOver(warehouseId: number, former: number) {
    queue = queue.then(async () => {
      // Whoever has left during the save has freed it.
      if (warehouseId !== former && !held.has(warehouseId)) await set(warehouseId, 1)
      if (former) note(former, true)
      note(warehouseId)
    })
  }

  if (left.length) hold(0)
  watch(wanted, hold)
  onUnload(() => hold(0))
  return { handOver }
}
