/** The figures of the books: they change with every order and voucher. */
import type { Period } from '@/controls/figures/periods'
import { useFigures, type FiguresAsked } from '@/controls/figures/useFigures'

export const useTotals = <A extends object>(
  load: (asked: FiguresAsked) => Promise<A>,
  /** To begin with, unless the page was opened with one. */
  period?: Period,
) => useFigures(load, { period, changes: { order: true, voucher: true } })
