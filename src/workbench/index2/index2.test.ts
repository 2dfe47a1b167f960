import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'
import { useStaffChoice } from './staffChoice'

const page = '/pages/index2/index'

test('a role brings its own blocks and is remembered', async () => {
  const app = await openApp(page)
  await app.sees('我的准单')
  await app.tap('销售')
  await app.tap('仓管')
  await app.sees('库存明细')
  expect(['我的准单', '绩效'].filter(app.shows)).toEqual([])
  expect(localStorage.getItem('character')).toBe('3')

  const again = await openApp(page, { stored: { character: '2' } })
  await again.tap('线上')
  await again.tap('今日拼团订单')
  await expect
    .poll(again.at)
    .toBe(`/pages/xsmenu2/xsmenu2?pagenum=1&pagedata=${encodeURIComponent('拼团订单')}&tabnum=2`)
})

test('a campus counts as chosen when all of its staff are; the switch for everybody moves by itself only', () => {
  const choice = useStaffChoice([2, 1, 0])
  const state = () => [...choice.whole.value, choice.everybody.value]
  expect(state()).toEqual([true, true, true, true])
  choice.toggleStaff(0, 1)
  expect(state()).toEqual([false, true, true, true])
  choice.toggleCampus(0)
  choice.toggleCampus(1)
  expect(state()).toEqual([true, false, true, true])
  choice.toggleEverybody()
  expect(state()).toEqual([false, false, true, false])
  choice.toggleEverybody()
  expect(state()).toEqual([true, true, true, true])
})
