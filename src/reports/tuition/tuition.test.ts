import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

test('the tuition of a period leads to its parts, their students, and what each used up', async () => {
  const app = await openApp('/pages/cpmenu/cpmenu?pagenum=2&pagedata=消耗学费&tabnum=2', { past: true })
  await app.tap('限课时课包')
  await app.sees('限课时课包统计')
  const rows = 'uniapp/finance/payPackageCount'
  await expect
    .poll(() => app.sent(rows)[0])
    .toMatchObject({ menuTab: '0', tabnum: '2', pagedata: '限课时课包' })
  await app.tap('按课包汇总')
  await app.sees(/^消耗课时：/)
  await app.tap('按学员汇总')
  await app.tap(/^学员姓名：/)
  await expect
    .poll(() => app.sent('uniapp/finance/payPackageCountDetail')[0])
    .toMatchObject({ menuTab: '0', packageId: '0', pagedata: '限课时课包', tabnum: '2' })
})

test('amounts are rounded before they are added up, nothing has no share, and what is missing no total', async () => {
  const board = 'uniapp/finance/findPackagePayData'
  const answers = { [board]: { bean: { classCount: 0.1, packageCount: '0.204', packageCounU: 0 } } }
  const app = await openApp('/pages/cpmenu/cpmenu?pagenum=2&tabnum=2', { answers })
  await app.sees('¥0.30')
  await app.sees('¥0.2')
  const shares = () => [...document.querySelectorAll('small')].map(({ textContent }) => textContent)
  app.school.switches.answers = { [board]: { bean: { classCount: 0, packageCount: 0, packageCounU: 0 } } }
  await app.tap('今日')
  await app.sees('¥0.00')
  expect(shares()).toEqual(['0%', '0%', '0%'])
  app.school.switches.answers = { [board]: { bean: { classCount: 5, packageCount: null } } }
  await app.tap('昨日')
  await app.sees('¥5')
  expect([document.querySelector('h2 b')!.textContent, ...shares()]).toEqual(['-', '-', '-', '-'])
})
