import { expect, test, vi } from 'vitest'
import { moneyFigures } from '~/demo/finance/figures'
import { openApp } from '~/tests/openApp'

const always = 'tabnum=4&date1=2020-01-01&date2=2099-12-31'
const text = () => document.querySelector('.page:last-of-type')!.textContent!
const sumOf = (pattern: RegExp) =>
  [...text().matchAll(pattern)].reduce((sum, [, amount]) => sum + Number(amount), 0)

test.each([
  ['cwmenu', '1&pagedata=收入', '总收入', ['新签收入', '续费收入', '手动录入']],
  ['cwmenu', '2&pagedata=支出', '支出', ['手动录入', '冲红', '财务退款']],
  ['cwmenu', '4&pagedata=应收款', '应收款', ['系统录入']],
  ['cwmenuOther', '2&pagedata=支出', '支出', ['课程']],
])(
  'the board %s?pagenum=%s is the ledger, and each part the sum of its records',
  async (page, kind, whole, parts) => {
    const app = await openApp(`/pages/${page}/${page}?pagenum=${kind}&${always}`)
    const figures = moneyFigures(app.school.records, [11], { from: '', to: '9' })
    await app.sees(/^总/)
    if (page === 'cwmenu') expect(sumOf(/总[收支入应出款]+￥([\d.]+)/g)).toBeCloseTo(figures[whole]!, 2)
    for (const part of parts) {
      const shown = Number(new RegExp(`${part}[\\d.]+%￥([\\d.]+)`).exec(text())![1])
      await app.tap(part)
      await app.sees(/明细$/)
      await app.loses('加载中...')
      expect(sumOf(/(?:发生金额：￥|￥)([\d.]+)/g), part).toBeCloseTo(shown, 2)
      app.back()
      await app.loses(/明细$/)
    }
  },
)

test('an amount that is missing or cannot be read is unknown, and so is every sum with it', async () => {
  const bean = { 收入: 900, 新签收入: '3,450.51', 续费收入: null, 手动录入: 0, 在线成交额: 100 }
  const app = await openApp(`/pages/cwmenu/cwmenu?pagenum=1&${always}`, {
    answers: { 'uniapp/analysis/shouru': { bean } },
  })
  await app.sees('￥900')
  expect(text()).toMatch(/新签收入-续费收入-在线收入11.11%￥100.00手动录入0%￥0.00其他收入-/)
})

test('the breakdown opens the records of a kind, of an item category and of one item', async () => {
  const list = 'uniapp/analysis/payDetail'
  const app = await openApp(`/pages/cwmenuMore/cwmenuMore?pagenum=4&pagedata=应收款&${always}`)
  for (const [side, row, asked] of [
    ['按业务类型', '续费', { settlement_type: '1', item_type: '', item_name: '' }],
    ['按项目大类', '预存款', { settlement_type: '', item_type: '3', item_name: '' }],
  ] as const) {
    await app.tap(side)
    await app.tap(row)
    await app.sees(`${row}明细`)
    expect(app.sent(list).at(-1)).toMatchObject({ type: '5', pagedata: '新明细', orgIds: '11', ...asked })
    app.back()
    await app.loses(`${row}明细`)
  }
  await app.tap('按项目明细')
  const item_name = app.school.records.orders.find(({ id }) => id === 9503)!.content.orderDetails[0]!.name
  await app.tap(item_name)
  await app.sees('项目明细')
  expect(app.sent(list).at(-1)).toMatchObject({ item_name })
})

test.each([1, 4])(
  'online sales begin with the days of their figure, and follow another period (%i)',
  async (code) => {
    const list = 'uniapp/analysis/payDetail'
    const app = await openApp(
      `/pages/cwmenuDet/cwmenuDetOnline?pagedata=在线收入&tabnum2=${code}&beginTime=2024-02-01&endTime=2024-02-29`,
    )
    await app.sees('没有找到数据')
    expect(app.sent(list)[0]).toMatchObject({ orgIds: '11', beginTime: '2024-02-01', endTime: '2024-02-29' })
    await app.tap('本年')
    await app.sees(/购买人：/)
    expect(app.sent(list).at(-1)!.beginTime).toMatch(/-01-01$/)
  },
)

test('expenses stand under their days: orders first, then the rest, then gift bags', async () => {
  const row = { payDateStr: '2024-05-02', paymoney: 1, remark: '' }
  const data = [
    { ...row, giftBagName: '礼包名称'.repeat(6), wxOrderId: '微1', refundMoney: 3 },
    { ...row, order_id: 5, type: 7, order_num: '单5', customerName: '冲红的人' },
    { ...row, payDateStr: '2024-05-01', order_id: 7, order_num: '单7' },
  ]
  // The day goes on with the next page.
  const pages = [data, [{ ...row, order_id: 6, order_num: '单6' }]]
  let comeToEnd = (_: object[]) => {}
  vi.stubGlobal(
    'IntersectionObserver',
    class extends window.IntersectionObserver {
      constructor(seen: IntersectionObserverCallback) {
        super(seen)
        comeToEnd = seen as typeof comeToEnd
      }
    },
  )
  const app = await openApp('/pages/cwmenuDet/cwmenuDet?pagenum=2&pagedata=退课', {
    answers: {
      'uniapp/finance/payCount': ({ pageNo }) => ({
        page: { data: pages[Number(pageNo) - 1] ?? [], count: 4 },
      }),
    },
  })
  await app.sees('单7')
  comeToEnd([{ isIntersecting: true }])
  await app.sees('单6')
  expect(text()).toMatch(/05-02.*单6.*冲红的人.*(礼包名称){5}\.{5}订单号：微1.*05-01.*单7/)
  await app.tap('冲红的人')
  expect(app.at()).toContain('cwmenuDet')
  await app.tap('单6')
  await expect.poll(app.at).toContain('orderReview?upload=1&orderId=6')
})

test('a search of the records goes out with them, and only what was asked for', async () => {
  const list = 'uniapp/finance/payCount'
  const app = await openApp(
    '/pages/cwmenuDet/cwmenuDet?pagenum=2&pagedata=退课&beginTime=2024-01-01&endTime=2024-12-31',
  )
  await app.tap('高级查询')
  await app.fill('学员姓名', '王')
  await app.tap('请选择')
  await app.tap('对公转账户')
  await app.tap('确定')
  await app.tap('查询')
  const asked = { search_student_name: '王', finance_obj__id: '3', beginTime: '2024-01-01', pagedata: '退课' }
  expect(app.sent(list).at(-1)).toMatchObject(asked)
  expect(app.sent(list).at(-1)).not.toHaveProperty('search_number')
})
