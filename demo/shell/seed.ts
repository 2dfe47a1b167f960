import { givenName, pick, surname, times } from '../made'
import type { Seeds } from '../school'
import { date } from '../time'
import type { Campus, Staff } from './records'
import { roles } from './roles'

export const campuses: Campus[] = [
  { orgId: 11, orgName: '星河湾校区' },
  { orgId: 12, orgName: '滨江校区' },
  { orgId: 13, orgName: '大学城校区' },
]

const person = (
  userId: number,
  username: string,
  trueName: string,
  roleIds: number[],
  orgIds: number[],
): Staff => ({
  userId,
  username,
  password: '123456',
  trueName,
  workNo: `XH${String(userId).padStart(4, '0')}`,
  tel: `138000010${userId}`,
  jobDate: `${date(-userId * 37)} 00:00:00`,
  avatarUrl: `avatar/${encodeURIComponent(trueName)}.svg`,
  roleIds,
  orgIds,
})

const makeStaff = (): Staff[] => [
  person(21, 'principal', '林静', [1, 2], [11, 12, 13]),
  person(22, 'sales', '陈晓明', [2], [11, 12]),
  person(23, 'teacher', '周雨薇', [3], [11]),
  person(24, 'stock', '吴国强', [4], [11, 12, 13]),
  ...times(28, (place) =>
    person(
      31 + place,
      `staff${place + 1}`,
      surname(place * 7 + 3) + givenName(place * 5 + 1),
      [place % 2 ? 3 : 2],
      [pick(campuses, place).orgId],
    ),
  ),
]

export default {
  campuses: () => campuses,
  roles: () => roles,
  staff: makeStaff,
  failedLogins: () => new Map(),
} satisfies Seeds
