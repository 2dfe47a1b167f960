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
  reply(forms.findIntroducers, ({ school, fields }) => {
    const rows = school.customers
      .filter(
        ({ studentType, name, tel }) =>
          studentType === 2 && (name.includes(fields.searchData) || tel.includes(fields.searchData)),
      )
      .map(({ id, name, tel, avatarUrl }) => ({ id, name, tel, avatarUrl }))
    return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
]
