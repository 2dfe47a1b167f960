import {
  findCampusStaff,
  findReviewerPage,
  findStaffPage,
  shortVideoUpload,
  videoUpload,
} from '../../src/controls/operations'
import { keepFile, pageOf, reply, type Area, type School } from '../school'

/** Staff of some campuses whose name holds a text. */
export function staffOf({ staff, rows }: School, orgIds: string, name: string) {
  const campuses = orgIds.split(',').map(Number)
  return staff.filter(
    ({ orgIds, trueName }) =>
      rows > 0 && trueName.includes(name) && orgIds.some((orgId) => campuses.includes(orgId)),
  )
}

/** The principal reviews everything, others what their role says; without an authority anybody may. */
export const mayReview = ({ roles }: School, roleIds: number[], resourceName = '') =>
  roles.some(
    ({ roleId, authors }) =>
      roleIds.includes(roleId) && (roleId === 1 || !resourceName || authors.includes(resourceName)),
  )

export default {
  replies: [
    reply(findStaffPage, ({ school, fields }) => ({
      page: pageOf(staffOf(school, fields.orgIds, fields.searchData), fields.pageNo, fields.pageSize),
    })),
    reply(findReviewerPage, ({ school, fields }) => {
      const everywhere = school.campuses.map(({ orgId }) => orgId).join()
      const orgIds = fields.allOrg === '1' ? everywhere : (fields.orgIds ?? everywhere)
      const found = staffOf(school, orgIds, fields.searchData)
      const reviewers = found.filter(({ roleIds }) => mayReview(school, roleIds, fields.resourceName))
      const wanted = Number(fields.roleId)
      const rows = reviewers.filter(({ roleIds }) => !wanted || roleIds.includes(wanted))
      return { page: pageOf(rows, fields.pageNo, fields.pageSize) }
    }),
    reply(findCampusStaff, ({ school, fields }) => ({
      data: staffOf(school, fields.org_id, fields.search),
    })),
    reply({ settings: videoUpload }, ({ school, url, file }) => ({
      ossPath: keepFile(school, url.searchParams.get('fold') ?? 'video', file),
    })),
    reply({ settings: shortVideoUpload }, ({ school, url, file }) => ({
      fileUrl: keepFile(school, url.searchParams.get('fold') ?? 'video', file),
    })),
  ],
} satisfies Area
