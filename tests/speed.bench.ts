/**
 * How long a user waits, on a phone four times slower than this machine, over a line where every answer takes its time.
 * The times depend on the machine and on what else it does: hold them against the empty page of the same run.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { newPhone } from './phone'
import { openSlowLine } from './slowLine'

const rounds = 5
const delay = 80

interface Sight {
  name: string
  selector: string
  text: string
}

/** Runs in the page: measures from the next tap, or from the start, until such an element has been drawn. */
function watch({ name, selector, text }: Sight) {
  let start = 0
  addEventListener('click', ({ timeStamp }) => (start = timeStamp), { capture: true, once: true })
  new MutationObserver((_, observer) => {
    if (![...document.querySelectorAll(selector)].some(({ textContent }) => textContent.includes(text)))
      return
    observer.disconnect()
    requestAnimationFrame(() => setTimeout(() => performance.measure(name, { start })))
  }).observe(document, { childList: true, subtree: true, characterData: true })
}

test('measures what a user waits for', async () => {
  const address = await openSlowLine(delay)
  const times = new Map<string, number[]>()

  async function note(page: Page, name: string) {
    const measured = (name: string) => performance.getEntriesByName(name)[0]?.duration
    const found = await page.waitForFunction(measured, name, { polling: 100 })
    times.set(name, [...(times.get(name) ?? []), (await found.jsonValue())!])
  }

  async function start(name: string, url: string) {
    const context = await newPhone()
    const page = await context.newPage()
    await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await page.addInitScript(watch, { name, selector: '#app', text: '立即登录' })
    await page.goto(url)
    await note(page, name)
    return page
  }

  async function tap(page: Page, target: string, sight: Sight) {
    const button = page.locator(target).locator('visible=true').first()
    await button.waitFor()
    await page.evaluate(watch, sight)
    await button.click()
    await note(page, sight.name)
  }

  for (let round = 0; round < rounds; round++) {
    const empty = await start('Empty page', `${address}tests/emptyPage.html`)
    await empty.context().close()

    const page = await start('Start to login', address)
    await page.getByText('同意', { exact: true }).click()
    await page.getByPlaceholder('请输入账号').fill('principal')
    await page.getByPlaceholder('请输入密码').fill('123456')
    await page.getByText('勾选则表示您同意').click()
    // Nobody types as fast as that.
    await page.waitForTimeout(1000)
    await tap(page, 'text=立即登录', { name: 'Login to figures', selector: '.figure b', text: '0' })
    const form = '[data-route="/pages/newCustomerDet/newCustomerDet"]'
    await tap(page, 'text=新建毛名单', { name: 'Menu to form', selector: form, text: '确认保存' })
    await page.goBack()
    await page.getByText('名单库', { exact: true }).locator('visible=true').click()
    const row = '[data-route="/pages/namelistlibrary/namelistlibrary"] .student'
    const customer = '[data-route="/pages/CustomerDet/CustomerDet"]'
    await tap(page, row, { name: 'Row to customer', selector: customer, text: '跟进记录' })
    await page.context().close()
  }

  // Whatever else the machine does only adds to a time.
  const best = (name: string) => Math.min(...times.get(name)!)
  for (const name of times.keys()) {
    const share = (best(name) / best('Empty page')).toFixed(2)
    process.stdout.write(`  ${name}: ${best(name).toFixed(0)} ms, ${share} times the empty page\n`)
  }
})
