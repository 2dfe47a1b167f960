import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

test('the notices of the chosen campuses open in the reader', async () => {
  const app = await openApp('/pages/Notice/Notice', { stored: { orgId: '11,12' } })
  await app.tap('新学期教材到货')
  await app.sees(/请各校区库管本周内领取/)
  expect(app.sent('uniapp/index/gonggaoPage')[0]).toEqual({ pageNo: '1', orgIds: '11,12', pageSize: '10' })
})

test('a notice that is gone says so', async () => {
  const app = await openApp('/pages/readGonggao/readGonggao?id=9')
  await app.sees('公告不存在或已被删除')
})
