/** Lines that the user has ticked, to do something with all of them. They stay ticked while he searches for others. */
import { useLoad } from '@/controls/page/useLoad'
import { computed, shallowRef, watch } from 'vue'
import { attempts, inModal } from '@/controls/forms/attempt'
import { showOver } from '@/platform/prompts'
import { changedData } from '@/shell/changedData'
import ChosenLines from './ChosenLines.vue'
import { findStockLine, type StockDocument } from './operations'
import type { StockLines } from './useStockLines'

const standingOf = (line?: StockDocument) =>
  line && [line.id, line.product_name, line.product_format, line.amount, line.verify_status]

export function useChosenLines({ list }: StockLines['lines']) {
  const byId = shallowRef(new Map<number, StockDocument>())
  const lines = computed(() => [...byId.value.values()])
  const clear = () => (byId.value = new Map())
  const attempt = attempts()
  /** The ticked lines as they stand now, wherever the list has them. */
  const current = useLoad(() =>
    Promise.all(
      lines.value.map(async ({ id, type }) => {
        const { data } = await findStockLine({ id: String(id), type, page: 1, pagesize: 0 })
        return data.find((line) => line.id === id)
      }),
    ),
  )

  /** What a reload no longer finds where it stood has been decided by somebody else. A new search begins without rows. */
  watch(
    () => list.rows,
    (rows, before) => {
      if (!rows.length && list.loading) return
      const now = new Map(rows.map((line) => [line.id, line]))
      const stood = before.slice(0, list.ended ? undefined : rows.length)
      const gone = stood.flatMap(({ id }) => (now.has(id) ? [] : id))
      const kept = lines.value.filter(({ id }) => !gone.includes(id))
      byId.value = new Map(kept.map((line) => [line.id, now.get(line.id) ?? line]))
    },
  )

  const chosen = {
    lines,
    ids: computed(() => [...byId.value.keys()].join()),
    has: ({ id }: StockDocument) => byId.value.has(id),
    toggle(line: StockDocument) {
      const rest = new Map(byId.value)
      if (!rest.delete(line.id)) rest.set(line.id, line)
      byId.value = rest
    },
    clear,
    /** Does something with the ticked lines, which stay ticked when it fails. Gives whether it worked. */
    async act(request: () => Promise<unknown>): Promise<boolean> {
      current.clear()
      const seen = () => (current.data ?? lines.value).map(standingOf)
      const isDone = await attempt(request, { tell: inModal, about: { record: current, seen } })
      if (isDone) clear()
      // Somebody else may have been faster: the lists tell how things stand.
      changedData({ stock: true })
      return Boolean(isDone)
    },
    /** Shows them, also those that a search has hidden. */
    look: () => showOver(ChosenLines, { chosen }),
  }
  return chosen
}

export type Chosen = ReturnType<typeof useChosenLines>
