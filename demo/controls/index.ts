import { findReviewerPage, findStaffPage, shortVideoUpload, videoUpload } from '../../src/controls/operations'
import { keepFile, pageOf, reply, type Area, type School } from '../school'

/** Staff of some campuses whose name holds a text. */
export function staffOf({ staff, rows }: School, orgIds: string, name: string) {
  const campuses = orgIds.split(',').map(Number)
  return staff.filter(
    ({ orgIds, trueName }) =>
      rows > 0 && trueName.includes(name) && orgIds.some((orgId) => campuses.includes(orgId)),
  )
}

export default {
  replies: [
    reply(findStaffPage, ({ school, fields }) => ({
      page: pageOf(staffOf(school, fields.orgIds, fields.searchData), fields.pageNo, fields.pageSize),
    })),
    reply(findReviewerPage, ({ school, fields }) => ({
      page: pageOf(
        staffOf(school, fields.orgIds, fields.searchData).filter(({ roleIds }) => roleIds.includes(1)),
        fields.pageNo,
        fields.pageSize,
      ),
    })),
    reply({ settings: videoUpload }, ({ school, url, file }) => ({
      ossPath: keepFile(school, url.searchParams.get('fold') ?? 'video', file),
    })),
    reply({ settings: shortVideoUpload }, ({ school, url, file }) => ({
      fileUrl: keepFile(school, url.searchParams.get('fold') ?? 'video', file),
    })),
  ],
} satisfies Area
