/** Keeps others out of a warehouse while its goods are counted. */
import { watch } from 'vue'
import { onUnload } from '@/platform/page'
import { showModal } from '@/platform/prompts'
import { failureText } from '@/shell/operation'
import { lockWarehouse } from './operations'

/**
 * Locks the warehouse that `wanted` names, and frees it for another one or when the page is left. `keep()` leaves it
 * locked: it then belongs to the saved bill.
 */
export function useWarehouseLock(wanted: () => number) {
  let held = 0
  let isKept = false
  /** One after the other, so that no lock overtakes what is to undo it. */
  let queue = Promise.resolve()

  async function set(warehouseId: number, isLock: 0 | 1) {
    try {
      await lockWarehouse({ warehouseId, isLock })
      held = isLock ? warehouseId : 0
    } catch (error) {
      const title = isLock ? '上锁失败。' : '解锁失败。'
      void showModal({ title, content: failureText(error) })
    }
  }

  function hold(warehouseId: number) {
    queue = queue.then(async () => {
      if (held === warehouseId) return
      if (held) await set(held, 0)
      if (warehouseId) await set(warehouseId, 1)
    })
  }

  watch(wanted, hold)
  onUnload(() => isKept || hold(0))
  return { keep: () => (isKept = true) }
}
