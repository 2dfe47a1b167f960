/**
 * Records that several pages show. Whoever changes one says so with `changedData`, and every page that shows it loads it
 * again: also when the user has gone back before the server had answered.
 */
import { onBeforeUnmount } from 'vue'
import { onShow, usePage } from '@/platform/page'
import { topPage } from '@/platform/pageStack'

type Changed = string | number | true

/** Which records, by the id of one, or `true` for any number of them. Areas add theirs by declaration merging. */
export interface Changes {
  customer?: Changed
  order?: Changed
  coursePackage?: Changed
  class?: Changed
  lesson?: Changed
  application?: Changed
  voucher?: Changed
  comment?: Changed
  homework?: Changed
  stock?: Changed
  /** What a user chose to see on the workbench. */
  workbench?: Changed
}

const listeners = new Set<(changes: Changes) => void>()

/** Call it as soon as the server has saved, before anything waits for the user: `changedData({ order: id })`. */
export function changedData(changes: Changes): void {
  for (const hear of [...listeners]) hear(changes)
}

/** For pages whose records others change too: they are loaded again whenever the user comes back. */
export const always = () => true

/**
 * Runs `reload` when one of these records was changed: at once while the page is in front, else once when the user comes
 * back to it. `onChangedData({ customer: id, order: true }, record.reload)`
 *
 * `onReturn` tells whether it also runs when he comes back and no change was told here, though others may have made one:
 * `always`, or a condition of the page. `reload` then gets `isReturn: true`, and a list asks again only for the part that is
 * in view.
 */
export function onChangedData(
  shown: Changes,
  reload: (why: { isReturn: boolean }) => unknown,
  { onReturn = () => false }: { onReturn?: () => boolean } = {},
): void {
  const { page } = usePage()
  let outdated = false
  let isOpening = true

  function hear(changes: Changes) {
    const concerned = Object.entries(shown).some(([kind, mine]) => {
      const changed = changes[kind as keyof Changes]
      return changed !== undefined && (mine === true || changed === true || String(mine) === String(changed))
    })
    if (!concerned) return
    if (page === topPage.value) void reload({ isReturn: false })
    else outdated = true
  }

  listeners.add(hear)
  onBeforeUnmount(() => listeners.delete(hear))
  onShow(() => {
    const isDue = !isOpening && onReturn()
    if (outdated || isDue) void reload({ isReturn: !outdated })
    outdated = isOpening = false
  })
}
