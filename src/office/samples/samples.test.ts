import { expect, test } from 'vitest'
import { openApp } from '~/tests/openApp'

const page = '/pages/applicationAudit/applicationAudit1'

test.each([
  ['', '发起申请', '申 请 人'],
  ['2', '待审批(3)', '申 请 人:'],
  ['3', '待审批(3)', '操作人员:'],
])('the sample for role "%s" begins with %s', async (character, tab, line) => {
  const app = await openApp(page, { stored: { character } })
  await app.sees('示例数据')
  expect(document.querySelector('[aria-selected=true]')!.textContent).toBe(tab)
  await app.sees(line)
  await app.tap('发起申请')
  await app.sees('审 批 人')
  expect(app.shows('审核结果')).toBe(character === '3')
})
