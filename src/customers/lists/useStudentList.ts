/** What every list of students does: its campus, its filter, its rows and their counts. `StudentList.vue` draws it. */
import dayjs from 'dayjs'
import { ref, shallowRef } from 'vue'
import { offers, onPullDownRefresh, usePage } from '@/platform/page'
import { newest } from '@/platform/turns'
import { usePagedList } from '@/controls/usePagedList'
import { ignoreFailure } from '@/shell/operation'
import { $getActiveOrg, $getActiveOrgId, currentUser, type ActiveOrg } from '@/shell/session'
import type { CustomerAnswer } from '../record/operations'
import type { Label, LabelGroup } from '../record/customer'
import type { StudentSearchFilter } from './filter'
import type { Paging, Totals } from './operations'
import { fromRecord, standingOf, toTags, type StudentRow } from './studentRow'

/** A page of rows: of students nearly always, but the frame can carry others. */
interface ListAnswer<R = { id: number }> {
  page: { data: R[] }
}
type RowOf<A extends ListAnswer> = A['page']['data'][number]

/** What the user asks of every list. */
interface Asked {
  orgIds: string
  /** What the drawer handed over. */
  filter: StudentSearchFilter
  /** What stands in the search field. */
  text: string
}

interface StudentListSettings<Q extends object, A extends ListAnswer> {
  /**
   * Which students are wanted, as things stand. It is asked at every reload and kept until the next, so that a later
   * page continues the list that is shown, whatever has been typed meanwhile.
   */
  query: (asked: Asked) => Q
  load: (query: Q & Paging) => Promise<A>
  /** What an answer tells besides the rows. Answers that came too late are left out. */
  taken?: (answer: A) => void
  /** Counts to show, by name. They are kept when this fails. */
  count?: (query: Q) => Promise<Record<string, string>>
  /** What the list is filtered by before the drawer was used. */
  filter?: StudentSearchFilter
  noAnswer?: string
}

/** Counts by the names of tabs, from an operation that tells totals. They are all 0 when they cannot be told. */
export async function countsOf(tabs: readonly { text: string }[], asked: Promise<Totals>) {
  const answer = await asked.catch(ignoreFailure)
  const totals = answer?.totals ?? tabs.map(({ text }) => ({ name: text, total: '0' }))
  return Object.fromEntries(totals.map(({ name, total }) => [name, total]))
}

const pageSize = 20

/** The campuses of the page beneath when it has any, else the stored ones. */
function startingOrg(): ActiveOrg {
  const beneath = usePage().$beforePage()
  const given = beneath?.getTheActiveOrg?.() ?? beneath?.activeOrg
  return given?.orgId ? { ...given } : $getActiveOrg($getActiveOrgId(), currentUser()?.orgs)
}

/** Nothing is asked before the first `restart()`. */
export function useStudentList<Q extends object, A extends ListAnswer>(settings: StudentListSettings<Q, A>) {
  const activeOrg = ref(startingOrg())
  const filter = shallowRef<StudentSearchFilter>(settings.filter ?? {})
  /** The filter as the user reads it. */
  const filterWords = ref<string[]>([])
  const text = ref('')
  const counts = shallowRef<Record<string, string>>({})
  /** The row that was tapped last: what a page above reports is about its customer. */
  const touched = ref<number>()

  const ask = () => settings.query({ orgIds: activeOrg.value.orgId, filter: filter.value, text: text.value })
  let query: Q
  const list = usePagedList({
    load: (pageNo) => settings.load({ ...query, pageNo, pageSize }),
    rows(answer): RowOf<A>[] {
      settings.taken?.(answer)
      return answer.page.data
    },
    key: ({ id }) => id,
    noAnswer: settings.noAnswer ?? '网络异常，请稍后再试',
    lazy: true,
  })

  const latestCount = newest()
  async function count() {
    const counted = await latestCount(Promise.resolve(settings.count?.(query))).catch(ignoreFailure)
    counts.value = { ...counts.value, ...counted }
  }

  function recount() {
    query = ask()
    void count()
  }

  /** Shows the rows of another choice, from page 1. */
  function show() {
    query = ask()
    return list.restart()
  }

  /** The same with the counts. */
  function restart() {
    recount()
    return list.restart()
  }

  /** After a customer's staff has changed. The user keeps the place in the list. */
  async function refreshAt(id: number | undefined) {
    void count()
    const page = await list.reloadAt((row) => row.id === id)
    if (page !== 1) await countFirstPage()
  }

  /** Some answers tell counts, with page 1 only. */
  async function countFirstPage() {
    if (!settings.taken) return
    const asked = query
    const answer = await settings.load({ ...query, pageNo: 1, pageSize }).catch(ignoreFailure)
    if (answer && asked === query) settings.taken(answer)
  }

  function setFilter(wanted: StudentSearchFilter, words: string[]) {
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
    recount()
    return list.reload()
  })

  function changeTouched(change: Partial<StudentRow>) {
    const row = list.rows.find(({ id }) => id === touched.value) as StudentRow | undefined
    if (!row) return
    const changed = { ...row, ...change }
    list.replaceRow((one) => one === row, changed)
    if (standingOf(row) === standingOf(changed)) return
    // The row keeps its place, but its customer counts under another tab now.
    void count()
    void countFirstPage()
  }

  return {
    activeOrg,
    filterWords,
    text,
    counts,
    list,
    touched,
    recount,
    show,
    restart,
    refreshAt,
    setFilter,
    changeOrg,
    /** For the page's `defineExpose`. The pages above report what they changed: the row shows it at once. */
    offers: offers({
      activeOrg,
      getTheActiveOrg: () => ({ ...activeOrg.value }),
      setCustomerTags: (labels: Label[] | LabelGroup[]) => changeTouched({ tags: toTags(labels) }),
      customerChanged: (customer: CustomerAnswer) => changeTouched(fromRecord(customer)),
      resetFollowPageOpt: () => {},
      followPage: () => changeTouched({ followStatus: 1, followTime: dayjs().format('YYYY-MM-DD HH:mm:ss') }),
    }),
  }
}

export type StudentList<R extends { id: number } = StudentRow> = ReturnType<
  typeof useStudentList<object, ListAnswer<R>>
>
