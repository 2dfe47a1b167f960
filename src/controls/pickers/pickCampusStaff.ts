/** Asks for one of all who work at a campus. */
import type { Ref } from 'vue'
import { findCampusStaff } from '../operations'
import { pickRow, type Choice, type RowChoice } from './pickRow'

/** Lets the user name one of the staff of a campus. The search text may outlive the picker. */
export const pickCampusStaff = (
  orgId: number,
  title: string,
  value?: RowChoice['value'],
  search?: Ref<string>,
): Promise<Choice | undefined> =>
  pickRow({
    title,
    value,
    search,
    emptyText: '暂无数据',
    searchUnmarks: true,
    async find(text) {
      const campus = { org_id: orgId, useCardStatus: -1, page: 1, pageSize: 999 } as const
      const { data } = await findCampusStaff({ search: text, ...campus }, { loading: true })
      return { rows: data.map(({ userId, trueName }) => ({ id: userId, name: trueName })) }
    },
  })
