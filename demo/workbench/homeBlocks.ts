/** What the workbench shows of customers. */
import { levelOf } from '../../src/customers/record/customer'
import * as blocks from '../../src/workbench/blocks/operations'
import { rowsFor, type ListRow } from '../customers/lists'
import { pageOf, reply } from '../school'
import { introducersAt } from './figures'

const inTab: ((row: ListRow) => boolean)[] = [
  ({ studentType }) => studentType === '0',
  ({ studentType }) => studentType === '1',
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 1,
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 2,
  ({ studentType, studyStatus }) => studentType === '2' && studyStatus === 3,
]

const byNewest = (timeOf: (row: ListRow) => string) => (a: ListRow, b: ListRow) =>
  timeOf(b).localeCompare(timeOf(a))

/** The surest come first, and last those of whom nobody knows. */
const sureness = ({ intentionality }: ListRow) => levelOf(intentionality) || Infinity

function sorted(rows: ListRow[], tab: string, code: string): ListRow[] {
  if (code === '2') return rows.sort(byNewest(({ followTime }) => followTime))
  if (tab !== '0') return rows.sort(byNewest(({ stopTime }) => stopTime))
  return code === '1'
    ? rows.sort((a, b) => sureness(a) - sureness(b))
    : rows.sort(byNewest(({ createTime }) => createTime))
}

export default [
  reply(blocks.findTopReferrers, ({ school, fields }) => ({
    list: introducersAt(school, fields.orgIds).slice(0, 3),
  })),
  reply(blocks.findFollowedStudents, ({ school, user: { userId }, fields }) => {
    const { orgId, searchInput, followSelected, tab2num, chnum, pageNo, pageSize } = fields
    const isOwn = ({ mainOwners, followers }: ListRow) =>
      (followSelected !== '2' && mainOwners.includes(userId)) ||
      (followSelected !== '1' && followers.includes(userId))
    const own = rowsFor(school, { ...fields, orgIds: orgId, inputSearchData: searchInput }).filter(isOwn)
    const [count0, count1, count2, count3, count4] = inTab.map((belongs) => own.filter(belongs).length)
    const rows = sorted(own.filter(inTab[Number(tab2num)]!), tab2num, chnum)
    return {
      page: { ...pageOf(rows, pageNo, pageSize), page: Number(pageNo) },
      count0,
      count1,
      count2,
      count3,
      count4,
    }
  }),
]
