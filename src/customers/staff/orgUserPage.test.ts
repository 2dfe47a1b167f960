import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const page = '/pages/orgUserPage/orgUserPage'
const list = 'uniapp/userOrg/page'

test('staff of one campus are found by name, and lead to their students', async () => {
  const app = await openApp(page, { stored: { orgId: '12,13' } })
  await app.sees('周雨薇')
  await app.fill('输入员工姓名', '陈')
  await app.tap('星河湾校区')
  await app.tap('滨江校区')
  await app.tap('确定')
  await app.sees('吴国强')
  await app.tap('搜索')
  await app.loses('吴国强')
  await app.tap('陈晓明')
  await expect.poll(app.at).toContain('followStudentList?followUserId=22&followName=')
  const common = { pagedata: '财务凭证', pageNo: '1', pageSize: '20' }
  const firstPages = app.sent(list).filter(({ pageNo }) => pageNo === '1')
  expect(firstPages).toEqual([
    { ...common, orgIds: '11', searchVal: '' },
    { ...common, orgIds: '12', searchVal: '' },
    { ...common, orgIds: '12', searchVal: '陈' },
  ])
})
