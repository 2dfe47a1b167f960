/** Asks who is to review something. */
import defaultHead from '@/shell/headImg.svg'
import { $fullImgUrl, campusesFor } from '@/shell/session'
import { findReviewerPage, type StaffMember } from '../operations'
import { pickRow } from './pickRow'

/** Lets the user name who reviews something at a campus, among all who may. */
export async function pickReviewer(
  orgIds: string | number,
  resourceName: string,
  { userId: id, trueName: name }: StaffMember,
  title = '选择门店审核',
): Promise<StaffMember | undefined> {
  const picked = await pickRow({
    title,
    value: { id, name },
    refusedText: '暂无数据',
    async find(searchData) {
      const fields = { orgIds: String(orgIds), searchData, resourceName, pageNo: 1, pageSize: 999 }
      const { page } = await findReviewerPage(fields, { session: 'whole', loading: true })
      return { rows: page.data.map(({ userId, trueName }) => ({ id: userId, name: trueName })) }
    },
  })
  return picked && { userId: picked.id, trueName: picked.name }
}

/** Lets the user name a reviewer for something of a campus, whatever it is, or nobody: then the id is 0. */
export async function pickAnyReviewer(
  { userId: id, trueName: name }: StaffMember,
  orgId = 0,
): Promise<StaffMember | undefined> {
  const orgIds = campusesFor(orgId)
  const picked = await pickRow({
    title: '请选择审核负责人',
    value: { id, name },
    none: { id: 0, name: '', picture: '' },
    searchUnmarks: true,
    placeholder: '请输入名称',
    emptyText: '没有找到数据',
    endText: '',
    async find(searchData, pageNo) {
      const { page } = await findReviewerPage({ orgIds, searchData, pageNo, pageSize: 20 })
      const rows = page.data.map(({ userId, trueName, avatarUrl }) => ({
        id: userId,
        name: trueName,
        picture: $fullImgUrl(avatarUrl) || defaultHead,
      }))
      return { rows, more: true }
    },
  })
  return picked && { userId: picked.id, trueName: picked.name }
}
