import { findApprovers, saveApprovers } from '../../src/office/approverTest/operations'
import { read, reply, type Area } from '../school'
import { staffName } from '../shell/people'
import applications from './applications'
import choices from './choices'
import seed from './seed'
import './records'

export default {
  seeds: {
    ...seed,
    officeApprovers: (school) => {
      const step = (roleId: number, roleName: string, userId: number, status = 0, remark = '') => ({
        roleId,
        roleName,
        approveUserId: userId,
        approveUserName: staffName(school, userId),
        approveStatus: status,
        approveRemark: remark,
      })
      return new Map([['测试', [step(2, '课程顾问', 22, 2, '同意，注意安排好课程'), step(1, '校长', 21)]]])
    },
  },
  queries: {
    '/pages/applicationAuditAdd/applicationAuditAdd': 'flag=0',
    '/pages/applicationDet/applicationDet': 'id=63001',
  },
  replies: [
    ...applications,
    ...choices,
    reply(findApprovers, ({ school, fields }) => ({ list: school.officeApprovers.get(fields.serviceType) })),
    reply(saveApprovers, ({ school, fields }) => {
      const steps = read(fields.content).map((step) => ({ ...step, approveStatus: 0, approveRemark: '' }))
      school.officeApprovers.set(fields.serviceType, steps)
      return {}
    }),
  ],
} satisfies Area
