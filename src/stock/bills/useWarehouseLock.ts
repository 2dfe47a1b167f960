/** Keeps others out of a warehouse while its goods are counted. */
import { watch } from 'vue'
import { onUnload } from '@/platform/page'
import { showModal } from '@/platform/prompts'
import { failureText, Refusal } from '@/shell/operation'
import { lockWarehouse } from './operations'

/** Locks the warehouse that `wanted` names, and frees it for another one or when the page is left. */
export function useWarehouseLock(wanted: () => number) {
  /** What this page has locked; false where no answer told whether it has. */
  const held = new Map<number, boolean>()
  /** One after the other, so that no lock overtakes what is to undo it. */
  let queue = Promise.resolve()

  async function set(warehouseId: number, isLock: 0 | 1) {
    try {
      await lockWarehouse({ warehouseId, isLock })
      if (isLock) held.set(warehouseId, true)
      else held.delete(warehouseId)
    } catch (error) {
      if (error instanceof Refusal) held.delete(warehouseId)
      else if (isLock) held.set(warehouseId, false)
      const title = isLock ? '上锁失败。' : '解锁失败。'
      void showModal({ title, content: failureText(error) })
    }
  }

  function hold(warehouseId: number) {
    queue = queue.then(async () => {
      for (const [former, isSure] of [...held]) {
        if (former === warehouseId) continue
        // Somebody else may have it by now: then it is refused, and stays his.
        if (!isSure) await set(former, 1)
        if (held.has(former)) await set(former, 0)
      }
      if (warehouseId && !held.get(warehouseId)) await set(warehouseId, 1)
    })
  }

  /** Leaves a warehouse locked, as that of a saved bill, and frees the one that the bill was about before. */
  function handOver(warehouseId: number, former: number) {
    queue = queue.then(() => {
      if (former) held.set(former, true)
      held.delete(warehouseId)
    })
  }

  watch(wanted, hold)
  onUnload(() => hold(0))
  return { handOver }
}
