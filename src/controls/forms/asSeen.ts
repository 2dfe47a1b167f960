/** Nobody decides on what he has not seen. */
import { copyOf, isSame, type Plain, type Seen } from '@/shell/merge'
import { Complaint } from '@/shell/operation'
import type { Loading } from '../page/useLoad'

/** Some values of a record: `valuesOf(order, 'state', 'price')` */
export const valuesOf = <T>(
  record: T | undefined,
  ...names: { [N in keyof T]-?: T[N] extends Plain ? N : never }[keyof T][]
): Seen => record && names.map((name) => record[name] as Plain)

/** What a decision is about. */
export interface Subject {
  record: Loading
  /** What the page shows of it and the decision hangs on, and the state that awaits it. */
  seen: () => Seen
}

/** The page shows already how things stand; nothing was sent. */
export const changedMeanwhile = () => new Complaint('内容已有变化，请核对后再操作。')

/** He and a colleague have changed the same. What he typed is still there, so he is told what the colleague wrote. */
export function changedByBoth(theirs: readonly unknown[] = []) {
  const words = theirs.filter((one) => typeof one === 'string' && /\p{Script=Han}/u.test(one))
  const written = words.map((one) => `“${String(one).slice(0, 100)}”`).join('、')
  const what = written && `，写的是${written}`
  return new Complaint(`内容已有变化：同事刚刚也修改了同一处${what}。您填写的内容仍在，核对后再次保存即可。`)
}

/** Reads the record again. When it has changed, the page shows it anew, and the decision is not sent. */
export async function mustBeAsSeen({ record, seen }: Subject): Promise<void> {
  const before = copyOf(seen())
  await record.reload()
  if (record.failure) throw new Complaint(record.failure)
  if (!isSame(before, seen())) throw changedMeanwhile()
}
