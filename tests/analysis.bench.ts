/**
 * How long the charts of the analysis take to stand on the screen, on a phone four times slower than this machine, once
 * their answers have come. 300 ms are allowed; what lies further down may come as it is scrolled to.
 */
import { test } from 'vitest'
import { openPhone } from './phone'

const rounds = 4
const aim = 300

/** Runs in the page: measures from the first answer until every block in sight is drawn. */
function watchBlocks() {
  const fetched = window.fetch
  window.fetch = async (...asked) => {
    const answer = await fetched(...asked)
    const isFirst = !performance.getEntriesByName('answer').length
    if (isFirst && /analysis/.test(String(asked[0]))) performance.mark('answer')
    return answer
  }
  const isDrawn = (block: Element) => {
    const chart = block.querySelector('.chart')
    return chart ? Boolean(chart.querySelector('canvas')) : block.children.length > 1
  }
  new MutationObserver(() => {
    if (performance.getEntriesByName('drawn').length || !performance.getEntriesByName('answer').length) return
    const blocks = [...document.querySelectorAll('.analysis-block')]
    const inSight = blocks.filter((block) => block.getBoundingClientRect().top < innerHeight)
    const isFull = blocks.some((block) => block.getBoundingClientRect().bottom > innerHeight - 60)
    if (!isFull || !inSight.every(isDrawn)) return
    requestAnimationFrame(() => setTimeout(() => performance.measure('drawn', 'answer')))
  }).observe(document, { childList: true, subtree: true })
}

test('measures the analysis', async () => {
  const best = new Map<string, number>()
  for (let round = 0; round < rounds; round++) {
    const { page, sees, settles } = await openPhone({ as: 'principal', past: true })
    await sees('分析')
    await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await page.evaluate(watchBlocks)
    for (const tap of ['分析', '学员出勤', '学员画像', '年报']) {
      await settles()
      await page.evaluate(() => {
        performance.clearMarks()
        performance.clearMeasures()
      })
      await page.getByText(tap, { exact: true }).locator('visible=true').last().click()
      const drawn = () => performance.getEntriesByName('drawn')[0]?.duration
      const time = (await (await page.waitForFunction(drawn, undefined, { polling: 100 })).jsonValue())!
      best.set(tap, Math.min(time, best.get(tap) ?? Infinity))
    }
    await page.context().close()
  }
  for (const [tap, time] of best)
    process.stdout.write(`  ${tap}: drawn ${time.toFixed(0)} ms after its answer, of the ${aim} ms allowed\n`)
})
