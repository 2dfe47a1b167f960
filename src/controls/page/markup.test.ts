import { expect, test, vi } from 'vitest'
import { openControl } from '~/tests/openApp'
import { cleanMarkup, cleanStyle } from './markup'
import RichText from './RichText.vue'

test.each([
  ['color: red; font-size: 28rpx', 'color: red; font-size: 14px;'],
  ['position: fixed; inset: 0; z-index: 9; opacity: 0', ''],
  [
    'background-color: #fff; background-image: url(http://elsewhere/)',
    'background-color: rgb(255, 255, 255);',
  ],
  ['width: 100%; margin-top: -900px; margin-left: calc(-900px)', 'width: 100%;'],
  ['color: red" onload="x', ''],
])('of the style "%s" stays "%s"', (given, kept) => {
  expect(cleanStyle(given)).toBe(kept)
})

test.each([
  ['<p style="position:fixed;color:red">一</p>', '<p style="color: red;">一</p>'],
  ['<a href="javascript:alert(1)" onclick="x()">二</a>', '<a>二</a>'],
  ['<form action="/x"><input name="y">三</form><iframe src="/"></iframe><style>*{}</style>', '三'],
  ['<svg><script>x()</script></svg><img src="a.png" onerror="x()">', '<img src="a.png">'],
])('of the markup %s stays %s', (given, kept) => {
  expect(cleanMarkup(given)).toBe(kept)
})

test('a link opens beside the app, whose page stays', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const app = await openControl(RichText, { html: '<a href="https://school.example/plan">课程安排</a>' })
  await app.tap('课程安排')
  expect(open.mock.calls[0]?.[0]).toBe('https://school.example/plan')
  expect(app.at()).toBe('/control')
})
