/** Packages that end soon get more days, when somebody asks for them. */
import { lineOf } from '../../src/aftersale/validity/extension'
import { packageRow, propose, settle } from '../aftersale/extensions'
import { customerOf } from '../customers/record'
import { isHeld } from '../orders/packages'
import type { School } from '../school'
import { staffName } from '../shell/people'
import { at, daysAfter, now } from '../time'

const reviewer_id = 21

/** What became of the last applications of each campus, the oldest first; 0 still waits. */
const decisions = [
  [1, '家长已签字确认'],
  [-1, '课包剩余时间充足，暂不延长'],
  [0, ''],
] as const

export function moveLastDays(school: School): void {
  const today = now()
  for (const { orgId, orgName } of school.campuses) {
    const ending = school.packages
      .filter((one) => isHeld(one) && one.left && customerOf(school, one.studentId).org_id === orgId)
      .sort((a, b) => a.validityTime.localeCompare(b.validityTime))
    decisions.forEach(([state, text], place) => {
      const rows = ending.slice(place * 2, place * 2 + 2).map((one) => packageRow(school, one))
      const courseDetails = rows.flatMap((row) => lineOf(row, { way: 0, days: 30, day: '' }) ?? [])
      if (!courseDetails.length) return
      const data = {
        id: 0,
        org_id: orgId,
        orgName,
        reviewer_id,
        reviewer: staffName(school, reviewer_id),
        extendType: 0 as const,
        default_extend_type: 0 as const,
        validDays: 30,
        validTime: '',
        courseDetails,
        dateFormat: 'yyyy-MM-dd' as const,
      }
      at(daysAfter(today, 3 * place - 7), () => {
        const application = propose(school, data, 22)
        if (state) settle(school, application, state, text)
      })
    })
  }
}
