import { expect, onTestFinished, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { tell, topPage } from '@/platform/pageStack'
import { NoAnswer } from '@/platform/requests'
import { openControl } from '~/tests/openApp'
import { periodFromToday } from '../figures/periods'
import { useOrgList } from './useOrgList'

test('the counts of a former campus go with it, also when the new ones do not come', async () => {
  const page = defineComponent(() => {
    const list = useOrgList({
      org: { orgId: '11', orgName: '星河湾校区' },
      query: ({ orgIds }) => orgIds,
      load: async () => ({}),
      rows: () => [],
      key: () => 0,
      async count(orgIds) {
        if (orgIds !== '11') throw new NoAnswer()
        return { all: '共5人' }
      },
    })
    void list.restart()
    const leave = () => list.changeOrg({ orgId: '12', orgName: '滨江校区' })
    return () => [h('button', { onClick: leave }, '换校区'), h('p', list.counts.value.all)]
  })
  const app = await openControl(page)
  await app.sees('共5人')
  await app.tap('换校区')
  expect(app.shows('共5人')).toBe(false)
})

test('on another day the list is asked for anew: for the days of now, or those that the user has chosen', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const asked: string[] = []
  const page = defineComponent(() => {
    const list = useOrgList({
      period: () => periodFromToday(4),
      query: ({ period }) => `${period.date1}/${period.date2}`,
      load: async (days) => ({ days: asked.push(days) }),
      rows: () => [],
      key: () => 0,
    })
    void list.restart()
    const choose = () => list.changePeriod({ tabnum: 4, date1: '2026-03-01', date2: '2026-03-05' })
    return () => h('button', { onClick: choose }, '自定义')
  })
  const comeBack = (day: string) => {
    vi.setSystemTime(`${day}T08:00:00`)
    return tell(topPage.value, 'show')
  }
  vi.setSystemTime('2026-03-05T20:00:00')
  const app = await openControl(page)
  await comeBack('2026-03-06')
  await app.tap('自定义')
  await comeBack('2026-03-07')
  const chosen = '2026-03-01/2026-03-05'
  await expect.poll(() => asked).toEqual(['2026-03-05/2026-03-05', '2026-03-06/2026-03-06', chosen, chosen])
})
