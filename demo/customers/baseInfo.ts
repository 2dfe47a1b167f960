/** What the forms of a customer search for. */
import * as forms from '../../src/customers/baseInfo/operations'
import { pageOf, reply, type School } from '../school'

/** The names in use among the customers of some campuses, with an id each. */
function namesIn({ customers }: School, field: 'campus' | 'community', { orgIds, searchData }: Search) {
  const campuses = orgIds.split(',').map(Number)
  const names = new Set(
    customers.filter(({ org_id }) => !orgIds || campuses.includes(org_id)).map((one) => one[field]),
  )
  return [...names]
    .filter((name) => name && name.includes(searchData))
    .map((name, place) => ({ id: place + 1, name }))
}

interface Search {
  orgIds: string
  searchData: string
}

export default [
  reply(forms.findSchools, ({ school, fields }) => {
    const rows = namesIn(school, 'campus', fields).map(({ id, name: schoolName }) => ({ id, schoolName }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(forms.findCommunities, ({ school, fields }) => {
    const rows = namesIn(school, 'community', fields).map(({ id, name: communityName }) => ({
      id,
      communityName,
    }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(forms.findCustomersByName, ({ school, fields }) => {
    const stages = fields.studentType.split(',').map(Number)
    const campuses = fields.orgIds?.split(',').map(Number)
    const rows = school.customers
      .filter(({ studentType }) => stages.includes(studentType))
      .filter(({ org_id }) => !campuses || campuses.includes(org_id))
      .filter(({ name, tel }) => name.includes(fields.searchData) || tel.includes(fields.searchData))
      .map(({ id, name, tel, avatarUrl, org_id }) => ({
        id,
        name,
        tel,
        avatarUrl,
        orgName: school.campuses.find(({ orgId }) => orgId === org_id)?.orgName,
      }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
]
