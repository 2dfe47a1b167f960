import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'
import { orderState, teamFailed, teamState, withoutLeader } from './states'

const byOrder = 'uniapp/r/findOrderListBySales'
const byTeam = 'uniapp/r/findOrderListByGroup'

test.each([
  [orderState({ checkStatus: 2, isArtificial: 1 }), '已支付(手动退款)'],
  [orderState({ checkStatus: 4, isArtificial: 0 }), '团长免单(系统退款)'],
  [orderState({ checkStatus: 4, isArtificial: 0 }, withoutLeader), '(系统退款)'],
  [orderState({ checkStatus: -1, isArtificial: 0 }), ''],
  [orderState({ checkStatus: -1, isArtificial: 0 }, teamFailed), '成团失败'],
  [orderState({ isArtificial: 0 }), ''],
  [teamState({ status: -1, intoGroups: 1 }), '已成团'],
  [teamState({ status: 3, intoGroups: 1 }), '已成团免单'],
  [teamState({ status: 0, intoGroups: 0 }), '待成团'],
])('%j reads "%s"', ({ text, refund = '' }, read) => {
  expect(text + refund).toBe(read)
})

test('a list is narrowed by chips, and another list begins without them', async () => {
  const app = await openApp('/pages/onlineOrder/onlineOrder?tabnum=4&date1=2024-03-01&date2=2024-03-05')
  expect(app.sent(byOrder)).toMatchObject([
    { timeType: '4', tabnum: '4', date1: '2024-03-01', date2: '2024-03-05', buySourceType: '0', author: '3' },
  ])
  await app.tap('筛选')
  await app.fill('请输入业务员', '陈')
  await app.tap('退款失败')
  await app.tap('确定')
  expect(app.sent(byOrder).at(-1)).toMatchObject({ refundStatus: '-1', salesName: '陈' })
  await app.tap('按团')
  expect(app.sent(byTeam)).toMatchObject([{ refundStatus: '', salesName: '', status: '' }])
})

test('a team tells what it paid to the cent, and only one that waits has a poster', async () => {
  const members = [0, 15].map((headId, place) => ({
    id: 15 + place,
    name: '王姐',
    phone: '139',
    headId,
    checkStatus: 2,
    wxPayMoney: '0.1',
    refundMoney: '0.2',
  }))
  const answers = { 'uniapp/r/findTeamById': { res: [...members, { ...members[1], id: 18 }] } }
  const route = '/pages/onlineOrder/detail2?ids=15,16,18&headid=15&shopid=3&into=0&state='
  const app = await openApp(`${route}-1`, { answers })
  await app.sees('团总金额 ￥0.3')
  await app.sees('（退款￥0.6）')
  await app.sees('王姐 139 (团长)')
  await app.tap('推广')
  await app.sees('成团失败不用推广')
  expect(app.sent('uniapp/poster/userPosterByTeam')).toEqual([])
})
