import { expect, onTestFinished, test, vi } from 'vitest'
import { tell, topPage } from '@/platform/pageStack'
import { openApp } from '~/tests/openApp'

/** The user comes back to the page at half past eight on another day. */
function comeBackOn(day: string) {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T08:30:00`) })
  onTestFinished(() => void vi.useRealTimers())
  void tell(topPage.value, 'show')
}

test.each<[string, ...(string | RegExp)[]]>([
  ['/pages/orderCashier/orderPayArrears?orderid=9503', '支付宝/微信/现金收款'],
  ['/pages/warehousing/warehousing?opcode=1'],
  ['/pages/financeGetAdd/financeGetAdd?flag=0&finance_type='],
  ['/pages/stockManage/action/stockManageAction2CGRK?yewuType=2'],
  ['/pages/cwmenuSq/cwmenuSqFy'],
  [
    '/pages/transferCourse/transferCourse?detail_id=3001',
    '选择添加购买项目',
    '添加课包',
    /^年度课包/,
    '确定',
  ],
  [
    '/pages/registrationFree/registrationFree?studentId=1001',
    '下一步',
    '新增报名收费项目',
    '课程名称',
    /^创意美术/,
    '确定',
    '购买课包',
    /^年度课包/,
    '确定',
  ],
])('%s was left open over New Year and proposes the new day', async (route, ...way) => {
  const app = await openApp(route)
  for (const step of way) await app.tap(step)
  await app.sees('2026-12-24')
  comeBackOn('2027-01-01')
  await app.sees('2027-01-01')
  expect(app.shows('2026-12-24')).toBe(false)
})

test('a list of the last days ends today, and begins anew on another day', async () => {
  const list = 'uniapp/orderManage/findEduOrderPage'
  const app = await openApp('/pages/payOrder/list?tabnum=4&lastDays=365')
  await expect.poll(() => app.sent(list).length).toBeGreaterThan(0)
  const asked = () => app.sent(list).map(({ date2, page }) => `${date2} ${page}`)
  const before = asked().length
  comeBackOn('2027-01-01')
  await expect.poll(() => asked().slice(before)).toContain('2027-01-01 1')
  expect(asked().at(-1)).toBe('2027-01-01 1')
})
