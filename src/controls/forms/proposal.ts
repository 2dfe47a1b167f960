/** What a form proposes because of the day follows the day, while nobody has touched it. */
import { change } from '@/shell/change'
import { isAlike } from '@/shell/merge'
import { onNewDay } from '@/shell/newDay'

/**
 * `useProposal(form, () => ({ day: today() }))`, of a ref `() => ({ value: today() })`. It is for what begins with these fields,
 * and not for a record that has days of its own. `renewed` hears when others are proposed. What it gives proposes them anew.
 */
export function useProposal<T extends object>(
  record: T,
  proposed: () => Partial<T>,
  renewed?: () => unknown,
): () => void {
  let given = proposed()
  const propose = () => void change(record, (given = proposed()))
  onNewDay(() => {
    const isUntouched = Object.entries(given).every(([name, value]) =>
      isAlike(value, record[name as keyof T]),
    )
    if (!isUntouched) return
    propose()
    void renewed?.()
  })
  return propose
}
