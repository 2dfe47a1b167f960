import { expect, test } from 'vitest'
import { openControl } from '~/tests/openApp'
import RegionPicker from './RegionPicker.vue'

test.each([
  { why: 'nothing chosen before', value: [], picked: ['北京市', '北京市', '东城区'] },
  { why: 'a district that has been renamed since', value: ['浙江省', '杭州市', '下城区'] },
])('with $why, confirming untouched gives what stands there', async ({ value, picked = value }) => {
  const app = await openControl(RegionPicker, { value })
  await app.tap('确认')
  expect(app.events).toEqual([['close', picked]])
})
