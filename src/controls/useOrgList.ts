/** What a page does that lists records of some campuses: its campuses, its filter, its rows and their counts. */
import { ref, shallowRef } from 'vue'
import { offers, onPullDownRefresh, usePage } from '@/platform/page'
import { newest } from '@/platform/turns'
import { ignoreFailure } from '@/shell/operation'
import { $getActiveOrg, $getActiveOrgId, currentUser, type ActiveOrg } from '@/shell/session'
import { usePagedList } from './usePagedList'

/** What the user asks of every such list. */
export interface Asked<F> {
  orgIds: string
  /** What the filter drawer handed over. */
  filter: F
  /** What stands in the search field. */
  text: string
}

export interface OrgListSettings<Q, A, R, F> {
  /**
   * Which rows are wanted, as things stand. It is asked at every reload and kept until the next, so that a later page
   * continues the list that is shown, whatever has been typed meanwhile.
   */
  query: (asked: Asked<F>) => Q
  load: (query: Q, pageNo: number) => Promise<A>
  rows: (answer: A) => R[]
  hasMore?: (answer: A, loaded: number, pages: number) => boolean
  key?: (row: R) => unknown
  /** Counts to show, by name. They are kept when this fails. */
  count?: (query: Q) => Promise<Record<string, string>>
  /** What the list is filtered by before the drawer was used. */
  filter?: F
  /** The campuses to begin with: those of the page beneath when it has any, else the stored ones. */
  org?: ActiveOrg
  noAnswer?: string
}

/** The campuses that a page begins with: those of the page beneath when it has any, else the stored ones. */
export function startingOrg(): ActiveOrg {
  const beneath = usePage().$beforePage()
  const given = beneath?.getTheActiveOrg?.() ?? beneath?.activeOrg
  return given?.orgId ? { ...given } : $getActiveOrg($getActiveOrgId(), currentUser()?.orgs)
}

/** `OrgList.vue` draws it. Nothing is asked before the first `restart()`. */
export function useOrgList<Q, A, R, F extends object = object>(settings: OrgListSettings<Q, A, R, F>) {
  const activeOrg = ref(settings.org ?? startingOrg())
  const filter = shallowRef(settings.filter ?? ({} as F))
  /** The filter as the user reads it. */
  const filterWords = ref<string[]>([])
  const text = ref('')
  const counts = shallowRef<Record<string, string>>({})

  const ask = () => settings.query({ orgIds: activeOrg.value.orgId, filter: filter.value, text: text.value })
  /** What the rows on screen are an answer to. */
  let asked: Q | undefined
  const list = usePagedList({
    ...settings,
    query: () => (asked = ask()),
    load: (pageNo, query) => settings.load(query, pageNo),
    noAnswer: settings.noAnswer ?? '网络异常，请稍后再试',
    lazy: true,
  })

  const latestCount = newest()
  async function count() {
    const counted = await latestCount(Promise.resolve(settings.count?.(asked ?? ask()))).catch(ignoreFailure)
    counts.value = { ...counts.value, ...counted }
  }

  /** Shows the rows of another choice from page 1, and counts them. */
  function restart() {
    const loaded = list.restart()
    void count()
    return loaded
  }

  function setFilter(wanted: F, words: string[]) {
    filter.value = wanted
    filterWords.value = words
    void restart()
  }

  function changeOrg(selection: ActiveOrg) {
    activeOrg.value = selection
    counts.value = {}
    void restart()
  }

  onPullDownRefresh(() => {
    const loaded = list.reload()
    void count()
    return loaded
  })

  return {
    activeOrg,
    filter,
    filterWords,
    text,
    counts,
    list,
    count,
    restart,
    setFilter,
    changeOrg,
    /** For the page's `defineExpose`. */
    offers: offers({ activeOrg, getTheActiveOrg: () => ({ ...activeOrg.value }) }),
  }
}

export type OrgList<R = unknown> = Omit<
  ReturnType<typeof useOrgList<unknown, never, R>>,
  'filter' | 'setFilter'
> & {
  setFilter: (filter: never, words: string[]) => void
}
