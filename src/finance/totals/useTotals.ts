/** The figures of the books: they change with every order and voucher. */
import { useFigures, type FiguresAsked } from '@/controls/figures/useFigures'

export const useTotals = <A extends object>(load: (asked: FiguresAsked) => Promise<A>) =>
  useFigures(load, { changes: { order: true, voucher: true } })
