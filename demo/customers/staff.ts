import { findOrgStaff } from '../../src/customers/staff/operations'
import { staffOf } from '../controls'
import { pageOf, reply } from '../school'

export default [
  reply(findOrgStaff, ({ school, fields: { orgIds, searchVal, pageNo, pageSize } }) => ({
    page: pageOf(staffOf(school, orgIds, searchVal), pageNo, pageSize),
  })),
]
