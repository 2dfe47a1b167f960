/** A column of a `WideTable`. */
export interface WideColumn<R> {
  title: string
  /** What its cells read; without it the table's `#cell` draws them. */
  text?: (row: R) => string | number
  /** What it stands for when the rows are sorted by it. Without it they cannot be. */
  sort?: string
  /** Its cell of the totals, which stand where any column has one. */
  total?: string | number
  /** The same in most rows: it takes two lines rather than room from the others. */
  narrow?: boolean
  /** Its figures are the ones that count. */
  strong?: boolean
  /** It stands at the screen's edge while its own place is further right. */
  inSight?: boolean
}
