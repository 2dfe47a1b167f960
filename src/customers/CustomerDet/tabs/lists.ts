/** The two kinds of paged lists that tell of a customer. They differ in what `count` means. */
import { usePagedList } from '@/controls/usePagedList'

/** `count` is the number of rows in all. */
export const useCountedList = <R>(
  pageSize: number,
  load: (page: number) => Promise<{ data: R[]; count: number }>,
  key?: (row: R) => unknown,
) =>
  usePagedList({
    load,
    key,
    rows: ({ data }) => data,
    hasMore: ({ count }, _, pages) => count > pageSize * pages,
  })

/** `count` is the number of rows on the page, so only an empty page ends the list. */
export const useOpenList = <R>(
  load: (page: number) => Promise<{ page: { data: R[] } }>,
  key?: (row: R) => unknown,
) => usePagedList({ load, key, rows: ({ page }) => page.data })
