/** What a form finds by searching the server. */
import defaultHead from '@/shell/headImg.svg'
import { $fullImgUrl, $getActiveOrgId } from '@/shell/session'
import { decodeNickname } from '../record'
import { findCommunities, findIntroducers, findSchools } from './operations'

export interface Found {
  id: number
  /** What the form takes over. */
  name: string
  /** What its row reads, when that is something else. */
  shown?: string
  picture?: string
}

export interface SearchPick {
  kind: string
  find: (searchData: string, pageNo: number) => Promise<{ rows: Found[]; count: number }>
}

export const schools: SearchPick = {
  kind: '学校',
  async find(searchData, pageNo) {
    const { page } = await findSchools({ searchData, orgIds: $getActiveOrgId(), pageNo, pageSize: 20 })
    return { ...page, rows: page.data.map(({ id, schoolName: name }) => ({ id, name })) }
  },
}

export const communities: SearchPick = {
  kind: '小区',
  async find(searchData, pageNo) {
    const { page } = await findCommunities({ searchData, orgIds: $getActiveOrgId(), pageNo, pageSize: 20 })
    return { ...page, rows: page.data.map(({ id, communityName: name }) => ({ id, name })) }
  },
}

/** Formal students of all campuses. Who has no name at all is called by `visitor` and a number. */
export const introducers = (visitor: string): SearchPick => ({
  kind: '介绍人',
  async find(searchData, pageNo) {
    const { page } = await findIntroducers({ searchData, studentType: 2, pageNo, pageSize: 20 })
    return {
      ...page,
      rows: page.data.map((student) => ({
        id: student.id,
        name: student.name || student.tel,
        shown: student.name || decodeNickname(student.userNickName) || visitor + student.visitorId,
        picture: $fullImgUrl(student.avatarUrl) || defaultHead,
      })),
    }
  },
})
