/** What a page does that shows figures of some campuses over a period. `FiguresFrame.vue` draws its frame. */
import { computed, ref, watch } from 'vue'
import { onPullDownRefresh, usePage } from '@/platform/page'
import { onChangedData, type Changes } from '@/shell/changedData'
import { useActiveOrg } from '../page/activeOrg'
import { useLoad } from '../page/useLoad'
import { periodFrom, type Period } from './periods'

/** What figures are asked for. */
export interface FiguresAsked extends Period {
  orgIds: string
}

interface FiguresSettings {
  /** The period to begin with, unless the page was opened with one. */
  period?: Period
  /** The records that the figures count. */
  changes?: Changes
}

/** The figures of a former choice go at once: nobody is to take them for those of the new one. */
export function useFigures<A extends object>(
  load: (asked: FiguresAsked) => Promise<A>,
  { period: first, changes }: FiguresSettings = {},
) {
  const { activeOrg, offers } = useActiveOrg()
  const period = ref(periodFrom(usePage().query, first))
  const asked = computed<FiguresAsked>(() => ({ ...period.value, orgIds: activeOrg.value.orgId }))
  const figures = useLoad(() => load(asked.value))

  function restart() {
    figures.clear()
    void figures.reload()
  }
  watch(asked, restart, { immediate: true, flush: 'sync' })
  onPullDownRefresh(() => figures.reload())
  if (changes) onChangedData(changes, figures.reload)

  return { activeOrg, period, asked, figures, restart, offers }
}

export type Figures<A extends object = object> = ReturnType<typeof useFigures<A>>
