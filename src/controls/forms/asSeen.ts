/** Nobody decides on what he has not seen. */
import { copyOf, isSame } from '@/shell/merge'
import { Complaint } from '@/shell/operation'
import type { Loading } from '../page/useLoad'

/** What a decision is about. */
export interface Subject {
  record: Loading
  /** What the page shows of it, and the state that awaits the decision. */
  seen: () => unknown
}

/** The page shows already how things stand; nothing was sent. */
export const changedMeanwhile = () => new Complaint('内容已有变化，请核对后再操作。')

/** Reads the record again. When it has changed, the page shows it anew, and the decision is not sent. */
export async function mustBeAsSeen({ record, seen }: Subject): Promise<void> {
  const before = copyOf(seen())
  await record.reload()
  if (record.failure) throw new Complaint(record.failure)
  if (!isSame(before, seen())) throw changedMeanwhile()
}
