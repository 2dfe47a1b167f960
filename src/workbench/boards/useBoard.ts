import { computed, ref } from 'vue'
import { periodOf } from '@/controls/figures/periods'
import { usePage } from '@/platform/page'
import { currentUser } from '@/shell/session'
import { useBench } from '../bench'
import { listBehind, type Tap } from './drillDown'

/** What both boards have in common behind the screen: a period of their own, and lists behind their figures. */
export function useBoard(firstPeriod: number) {
  const { open } = usePage()
  const { authors, indexAuthors, activeOrg, limits } = useBench()
  const period = ref(periodOf(firstPeriod))
  const orgIds = computed(() => activeOrg.value.orgId)

  function openList(board: Tap['board'], figure: string) {
    const user = currentUser()
    if (!user) return
    const list = listBehind({ figure, board, period: period.value, authors: authors.value, user })
    if (list) void open(list.path, list.query)
  }

  return { authors, indexAuthors, limits, orgIds, period, openList }
}
