import { findReviewerPage, type StaffMember } from './operations'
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
