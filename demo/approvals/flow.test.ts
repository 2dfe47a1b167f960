import { expect, test } from 'vitest'
import { openSchool } from '../index'
import { decide, startApproval } from './flow'

test('whoever is asked already is asked once, also when a colleague hands on to him', () => {
  const { records } = openSchool()
  const approval = startApproval(records, { userId: 23 }, { approverIds: [21, 22], groups: [0, 0] })
  decide(records, approval, { userId: 21 }, { decision: 4, msg: '', imgs: [], toId: 22 })
  expect(approval.approvers.map(({ userId, status }) => [userId, status])).toEqual([
    [21, 4],
    [22, 1],
  ])
  decide(records, approval, { userId: 22 }, { decision: 2, msg: '', imgs: [] })
  expect(approval.status).toBe(2)
})
