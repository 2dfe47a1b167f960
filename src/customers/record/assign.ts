import type { StaffMember } from '@/controls/operations'
import { merge } from '@/shell/merge'
import { assignFollowers, assignMainOwners } from './changes'
import { loadCustomer } from './operations'

/** Somebody may be a customer's main owner and his follower too. */
export const eachOnce = <S extends { userId: number }>(staff: readonly S[]): S[] =>
  staff.filter(({ userId }, place) => staff.findIndex((one) => one.userId === userId) === place)

interface Assignment {
  customer: string | number | undefined
  /** 1: main owners, 0: followers. */
  m: 0 | 1
  /** Whom the picker began with, and whom the user has left there. */
  before: readonly StaffMember[]
  chosen: readonly StaffMember[]
  /** Several may be chosen: then those whom others have added meanwhile stay. */
  several: boolean
  /** 1: also staff of another campus than the customer's. */
  index?: 0 | 1
}

/** Gives a customer his staff in one role. */
export async function assignStaff(
  { customer, m, before, chosen, several, index }: Assignment,
  stay: () => void,
): Promise<void> {
  const idsOf = (staff: readonly StaffMember[]) => staff.map(({ userId }) => userId)
  let followUserId = idsOf(chosen)
  if (several) {
    const { followUsers } = await loadCustomer(customer)
    const now = idsOf(followUsers.filter((one) => one.m === m))
    followUserId = merge({ before: idsOf(before), mine: followUserId, now }, 'each')
    stay()
  }
  const send = m ? assignMainOwners : assignFollowers
  await send({ batchId: customer === undefined ? undefined : String(customer), followUserId, index })
}
