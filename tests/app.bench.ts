/**
 * What the app costs its user, in sizes and in shares of what is allowed. Nothing here fails: the numbers depend on
 * the machine, so compare them with those of another commit on the same one.
 */
import { gzipSync } from 'node:zlib'
import { test } from 'vitest'
import { openPhone, type Phone } from './phone'

/** Written at once: what was measured is told even when something later fails. */
const say = (line: string) => process.stdout.write(`  ${line}\n`)

function report(what: string, value: number, unit: string, aim: number) {
  const share = Math.round((value / aim) * 100)
  say(`${what}: ${value.toFixed(1)} ${unit}, ${share}% of the ${aim} ${unit} allowed`)
}

/** Kilobytes of the files of a kind that the app has loaded so far, packed. */
async function loaded({ page }: Phone, ending: '.js' | '.css') {
  const files = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  const wanted = files.filter((file) => file.endsWith(ending))
  const bodies = await Promise.all(wanted.map(async (file) => (await fetch(file)).arrayBuffer()))
  return bodies.reduce((sum, body) => sum + gzipSync(new Uint8Array(body)).length / 1024, 0)
}

test('measures the app', async () => {
  const login = await openPhone()
  await login.sees('立即登录')
  report('JavaScript until the login page is usable', await loaded(login, '.js'), 'KB', 110)
  report('Style sheets until the login page is usable', await loaded(login, '.css'), 'KB', 25)
  const workbench = await openPhone({ as: 'principal' })
  await workbench.page.locator('.figure b', { hasText: /\d/ }).first().waitFor()
  const size = (await loaded(workbench, '.js')) + (await loaded(workbench, '.css'))
  report('All until the workbench shows its figures', size, 'KB', 240)

  await measurePages(await openPhone({ as: 'principal', at: '/pages/mine/mine' }))
  await measureScrolling(
    await openPhone({ as: 'principal', at: '/pages/studentFiles/studentFiles', rows: 8000 }),
  )
  await measureOrder(await openPhone({ as: 'principal', at: '/pages/mine/mine' }))
  await measureChart(await openPhone({ as: 'principal', at: '/pages/mine/mine' }))
})

/** From the answer with a year's cash balance to its line and table. */
async function measureChart({ page, school }: Phone) {
  const release = school.hold('uniapp/headmaster/xjyeByMonth')
  await page.evaluate(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('.chart canvas') || !document.querySelector('tbody')) return
      observer.disconnect()
      requestAnimationFrame(() => setTimeout(() => performance.mark('chart')))
    }).observe(document.body, { childList: true, subtree: true })
    location.hash = '/pages/cwmenuTotal/cwmenuTotalXjye/list?orgId=11'
  })
  await page.locator('.chart canvas').waitFor()
  const tools = await page.context().newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  release()
  await page.waitForFunction(() => performance.getEntriesByName('chart').length, undefined, { polling: 100 })
  const drawn = await page.evaluate(() => {
    const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const { responseEnd } = entries.find(({ name }) => name.endsWith('xjyeByMonth'))!
    return performance.getEntriesByName('chart')[0]!.startTime - responseEnd
  })
  report('From the answer to the chart of the cash balance at a quarter of the speed', drawn, 'ms', 300)
}

/** From a keystroke in a price to the drawn sums of a long order. */
async function measureOrder({ page, school, goTo, settles }: Phone) {
  const { id, content } = school.records.orders.find(({ verifyState }) => verifyState === -1)!
  const [line] = content.studentCourses
  content.studentCourses = Array.from({ length: 49 }, () => ({ ...line! }))
  content.studentExpenses = [{ id: 1, expense_name: '教材费', price: 1 }]
  await goTo(`/pages/enrollPay/enrollPay?orderid=${id}`)
  const price = page.getByRole('textbox', { name: '教材费单价' })
  await price.waitFor()
  await settles()
  const drawn = await price.evaluate(async (field: HTMLInputElement) => {
    const times: number[] = []
    for (let round = 0; round < 20; round++) {
      await new Promise(requestAnimationFrame)
      const start = performance.now()
      field.value = String(round + 2)
      field.dispatchEvent(new Event('input', { bubbles: true }))
      await new Promise((done) => setTimeout(done))
      void document.body.offsetHeight
      times.push(performance.now() - start)
    }
    return times.sort((a, b) => a - b)[10]!
  })
  report('From a keystroke to the sums of an order of 50 lines', drawn, 'ms', 16)
}

async function measurePages({ page, tap, sees }: Phone) {
  const tools = await page.context().newCDPSession(page)
  const memory = async () => {
    await tools.send('HeapProfiler.collectGarbage')
    return (await tools.send('Runtime.getHeapUsage')).usedSize
  }
  const there = async () => {
    await tap('修改密码')
    await sees('确认新密码')
  }
  const back = async () => {
    await page.goBack()
    await sees('退出登录')
  }
  await there()
  await back()

  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.evaluate(() => {
    addEventListener('click', () => performance.mark('tap'), { capture: true, once: true })
    new MutationObserver((_, observer) => {
      if (!document.querySelector('[data-route="/pages/changePassword/changePassword"]')) return
      observer.disconnect()
      requestAnimationFrame(() => setTimeout(() => performance.measure('drawn', 'tap')))
    }).observe(document.body, { childList: true, subtree: true })
  })
  await there()
  await page.waitForFunction(() => performance.getEntriesByName('drawn').length)
  const drawn = await page.evaluate(() => performance.getEntriesByName('drawn')[0]!.duration)
  report('From tap to drawn page at a quarter of the speed', drawn, 'ms', 100)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await back()

  const openAndClose = async (times: number) => {
    for (let round = 0; round < times; round++) {
      await there()
      await back()
    }
  }
  // The browser's own preparations are not the app's.
  await openAndClose(50)
  const before = await memory()
  await openAndClose(50)
  report('Memory kept after 50 pages were opened and closed', ((await memory()) / before - 1) * 100, '%', 10)
}

async function measureScrolling({ page }: Phone) {
  // Everyone at every campus.
  await page.evaluate(() => Object.assign(localStorage, { jsnum: '1', orgId: '11,12,13' }))
  await page.reload()
  const last = page.locator('.paged-row').last()
  const loaded = async () => Number(await last.getAttribute('aria-posinset'))
  await last.waitFor()
  while ((await loaded()) < 2000) {
    await page.locator('.frame-body:visible').evaluate((body) => body.scrollTo(0, body.scrollHeight))
    await page.waitForTimeout(20)
  }
  const tools = await page.context().newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const longest = await page.locator('.frame-body:visible').evaluate(async (body) => {
    let longest = 0
    const observer = new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration)
    })
    observer.observe({ type: 'longtask' })
    for (let top = body.scrollHeight; top > 0; top -= 1200) {
      body.scrollTo(0, top)
      await new Promise(requestAnimationFrame)
    }
    await new Promise((done) => setTimeout(done, 200))
    return longest
  })
  report('Longest task while scrolling through 2,000 rows at a quarter of the speed', longest, 'ms', 50)
}
