/** Rows that are looked at a page at a time, as ranks are. `PagerBar.vue` turns the pages. */
import { computed } from 'vue'
import { useLoad } from '../page/useLoad'

interface PagerSettings<A, R, Q> {
  /** What is wanted, as things stand. It is read at each restart and kept for the pages that follow. */
  query: () => Q
  load: (query: Q, pageNo: number) => Promise<A>
  rows: (answer: A) => readonly R[]
  /** How many rows there are in all. */
  total: (answer: A) => number
  pageSize: number
}

/** Nothing is asked before the first `restart()`. A page that fails leaves the one that is shown. */
export function usePager<A, R, Q>({ query, load, rows, total, pageSize }: PagerSettings<A, R, Q>) {
  let asked: Q
  const page = useLoad(async (pageNo: number) => ({ pageNo, answer: await load(asked, pageNo) }))
  let wanted = 1

  function turnTo(pageNo: number) {
    wanted = pageNo
    return page.reload(pageNo)
  }

  return {
    /** For `LoadState`: another try asks for the page that did not come. */
    page: {
      get ready() {
        return page.ready
      },
      get failure() {
        return page.failure
      },
      reload: () => turnTo(wanted),
    },
    rows: computed(() => (page.data ? rows(page.data.answer) : [])),
    pageNo: computed(() => page.data?.pageNo ?? 1),
    pages: computed(() => (page.data ? Math.ceil(total(page.data.answer) / pageSize) : 0)),
    /** How many rows stand on the pages before this one. */
    before: computed(() => ((page.data?.pageNo ?? 1) - 1) * pageSize),
    turning: computed(() => page.loading),
    turnTo,
    /** From page 1 for another choice: nothing of the former one stays. */
    restart() {
      asked = query()
      page.clear()
      return turnTo(1)
    },
  }
}
