/** What a form finds by searching the server. */
import type { RowChoice } from '@/controls/pickers/pickRow'
import defaultHead from '@/shell/headImg.svg'
import { numberEnd } from '@/shell/phoneNumber'
import { $fullImgUrl, $getActiveOrgId, currentUser } from '@/shell/session'
import { decodeNickname } from '../record/customer'
import { findCommunities, findSchools, findCustomersByName } from './operations'

/** For a new lead the whole session travels, and an introducer without a name is called by the number alone. */
export function searchPicks(
  forLead: boolean,
): Record<'schools' | 'communities' | 'introducers', Pick<RowChoice, 'title' | 'find'>> {
  const options = forLead ? ({ session: 'whole' } as const) : {}
  const visitor = forLead ? '' : '访客'
  const pageSize = 20
  return {
    schools: {
      title: '请选择学校',
      async find(searchData, pageNo) {
        const fields = { searchData, orgIds: $getActiveOrgId(), pageNo, pageSize } as const
        const { page } = await findSchools(fields, options)
        return { more: true, rows: page.data.map(({ id, schoolName: name }) => ({ id, name })) }
      },
    },
    communities: {
      title: '请选择小区',
      async find(searchData, pageNo) {
        const fields = { searchData, orgIds: $getActiveOrgId(), pageNo, pageSize } as const
        const { page } = await findCommunities(fields, options)
        return { more: true, rows: page.data.map(({ id, communityName: name }) => ({ id, name })) }
      },
    },
    /** Formal students of all campuses. */
    introducers: {
      title: '请选择介绍人',
      async find(searchData, pageNo) {
        const { page } = await findCustomersByName({ searchData, studentType: 2, pageNo, pageSize }, options)
        return {
          more: true,
          rows: page.data.map((student) => ({
            id: student.id,
            name: student.name || student.tel,
            shown:
              student.name || decodeNickname(student.userNickName) || `${visitor}${student.visitorId || ''}`,
            note: student.name && numberEnd(student.tel),
            picture: $fullImgUrl(student.avatarUrl) || defaultHead,
          })),
        }
      },
    },
  }
}

/** Any customer of the user's campuses: a lead, a trial student or a formal one. */
export const anyStudent = (): RowChoice => ({
  title: '请选择',
  placeholder: '请输入学员姓名/手机',
  emptyText: '没有找到数据',
  async find(searchData, pageNo) {
    const orgIds = (currentUser()?.orgs ?? []).map(({ orgId }) => orgId).join(',')
    const asked = { searchData, orgIds, studentType: '0,1,2', pageNo, pageSize: 20 } as const
    const { page } = await findCustomersByName(asked, { session: 'whole' })
    return {
      more: page.count > 0,
      rows: page.data.map(({ id, name, tel, userNickName, visitorId, avatarUrl, orgName }) => ({
        id,
        name: name || decodeNickname(userNickName) || String(visitorId || ''),
        note: [orgName, numberEnd(tel)].filter(Boolean).join(' '),
        picture: $fullImgUrl(avatarUrl) || defaultHead,
      })),
    }
  },
})
