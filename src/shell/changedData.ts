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

/**
 * Runs `reload` when one of these records was changed: at once while the page is in front, else once when the user comes
 * back to it. `onChangedData({ customer: id, order: true }, record.reload)`
 *
 * With `onlyInFront` nothing waits for the user: the pages above tell this page themselves what they change. It then hears
 * only of changes that were saved after they had been closed.
 */
export function onChangedData(
  shown: Changes,
  reload: () => unknown,
  { onlyInFront = false }: { onlyInFront?: boolean } = {},
): void {
  const { page } = usePage()
  let outdated = false

  function hear(changes: Changes) {
    const concerned = Object.entries(shown).some(([kind, mine]) => {
      const changed = changes[kind as keyof Changes]
      return changed !== undefined && (mine === true || changed === true || String(mine) === String(changed))
    })
    if (!concerned) return
    if (page === topPage.value) void reload()
    else outdated = !onlyInFront
  }

  listeners.add(hear)
  onBeforeUnmount(() => listeners.delete(hear))
  onShow(() => {
    if (outdated) void reload()
    outdated = false
  })
}
