/**
 * Takes a picture of the app at phone size, as `npm start` serves it.
 *
 *   node scripts/look.mjs out.png --as principal --at /pages/mine/mine --tap 关于系统 --fill 请输入名称=王 --wait 500
 *
 * Taps (by visible text or label), fills (placeholder=text), waits and `--shot other.png` run in the order given. Errors that
 * a user would not see are printed.
 */
import { chromium } from 'playwright-core'
import { findBrowser } from './browser.mjs'

const [out, ...words] = process.argv.slice(2)
if (!out || out.startsWith('--')) throw new Error('Name the picture to write first')
const steps = []
for (let place = 0; place < words.length; place += 2)
  steps.push([words[place].slice(2), words[place + 1] ?? ''])
const option = (name, otherwise) => steps.find(([step]) => step === name)?.[1] ?? otherwise
const url = option('url', 'http://127.0.0.1:5173/')

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({
  viewport: { width: Number(option('width', 390)), height: Number(option('height', 844)) },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
})
page.on('pageerror', (error) => console.log('error:', error.message))
page.on('console', (message) => {
  if (['error', 'warning'].includes(message.type())) console.log('console:', message.text())
})

const as = option('as', '')
if (as) {
  const login = new URL('/xinghe/Norvance-app/uniapp/index/login', url)
  const body = new URLSearchParams({ username: as, password: '123456' })
  const answer = await fetch(login, { method: 'POST', body })
    .then((response) => response.json())
    .catch(() => ({
      msg: `No demo school at ${url}: name the address that npm start has printed with --url`,
    }))
  const { uniappUser, msg } = answer
  if (!uniappUser) throw new Error(msg)
  const session = JSON.stringify({ ...uniappUser, appDomain: new URL('/xinghe/Norvance-app/', url).href })
  await page.addInitScript(
    ([text, role]) => {
      localStorage.setItem('UNIAPP_USER', text)
      localStorage.setItem('jsnum', role)
    },
    [session, String(option('role', uniappUser.roles[0].roleId))],
  )
}

await page.goto(url + (option('at') ? `#${option('at')}` : ''))
await page.waitForTimeout(1200)
for (const [step, value] of steps) {
  if (step === 'tap') {
    const named = page.getByText(value, { exact: true }).or(page.getByLabel(value, { exact: true }))
    await named.locator('visible=true').first().click({ timeout: 5000 })
  } else if (step === 'fill') {
    const [placeholder, text] = value.split('=')
    await page.getByPlaceholder(placeholder).locator('visible=true').first().fill(text)
  } else if (step === 'scroll') {
    await page
      .locator('.frame-body:visible')
      .last()
      .evaluate((body, top) => body.scrollTo(0, top), Number(value))
  } else if (step === 'wait') {
    await page.waitForTimeout(Number(value))
  } else if (step === 'shot') {
    await page.screenshot({ path: value })
  }
  if (['tap', 'fill', 'scroll'].includes(step)) await page.waitForTimeout(400)
}
await page.screenshot({ path: out })
await browser.close()
