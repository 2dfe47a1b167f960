import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { NoAnswer } from '@/platform/requests'
import { openControl } from '~/tests/openApp'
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
