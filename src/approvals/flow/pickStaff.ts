import { findReviewerPage, type StaffMember } from '@/controls/operations'
import { pickRow, type RowChoice } from '@/controls/pickers/pickRow'
import { $fullImgUrl, $getActiveOrg } from '@/shell/session'
import { findColleaguePage, type RoleStep } from './operations'

interface StaffQuery {
  orgIds: string
  searchData: string
  pageNo: number
  pageSize: 20
}

const nobody = { id: 0, name: '' }

async function pick(
  label: string,
  find: (query: StaffQuery) => Promise<{ page: { data: StaffMember[]; count: number } }>,
  more: Partial<RowChoice> = {},
): Promise<StaffMember | undefined> {
  const picked = await pickRow({
    title: `请选择${label}`,
    placeholder: '请输入名称',
    emptyText: '没有找到数据',
    endText: '',
    searchUnmarks: true,
    ...more,
    async find(searchData, pageNo) {
      const { page } = await find({ orgIds: $getActiveOrg().orgId, searchData, pageNo, pageSize: 20 })
      const rows = page.data.map(({ userId, trueName, avatarUrl }) => ({
        id: userId,
        name: trueName,
        avatarUrl,
        picture: $fullImgUrl(avatarUrl),
      }))
      return { rows, more: page.count > 0 }
    },
  })
  if (!picked) return undefined
  const { id, name, avatarUrl = '' } = picked as typeof picked & { avatarUrl?: string }
  return { userId: id, trueName: name, avatarUrl }
}

/** Lets the user choose who decides: somebody with that authority and, where a role is named, that role. */
export const pickApprover = (
  label: string,
  {
    roleId = 0,
    allOrg = 0,
    resourceName = '内务审批权限',
    approver,
    objection,
  }: {
    roleId?: number
    allOrg?: number
    resourceName?: string
    /** Who decides as things stand. */
    approver?: StaffMember
  } & Pick<RowChoice, 'objection'> = {},
) =>
  pick(label, (query) => findReviewerPage({ ...query, roleId, allOrg, resourceName }), {
    value: approver && { id: approver.userId, name: approver.trueName },
    objection,
  })

/** Lets the user choose who decides on a step, or nobody, who has the id 0. */
export const approveUser = ({ roleId, approveUserId: id, approveUserName: name }: RoleStep) =>
  pick('审核人', (query) => findReviewerPage({ ...query, roleId, resourceName: '内务审批权限' }), {
    value: { id, name },
    none: nobody,
  })

/**
 * Lets the user choose any colleague of some campuses, the stored ones unless given. With `value` he may also choose nobody,
 * who has the id 0.
 */
export const pickColleague = (label: string, value?: StaffMember, campuses?: string) =>
  pick(
    label,
    (query) => findColleaguePage({ ...query, orgIds: campuses ?? query.orgIds, roleId: 0 }),
    value && { value: { id: value.userId, name: value.trueName }, none: nobody },
  )
