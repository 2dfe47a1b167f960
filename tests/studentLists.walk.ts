import { expect, test } from 'vitest'
import { openPhone } from './phone'

const eventually = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 })

test('a lead is claimed from the pool, found by a filter, opened and given a follower, and the list stays where it was', async () => {
  const { page, school, tap, sees, top, complaints } = await openPhone({
    as: 'sales',
    rows: 2400,
  })
  const body = top.locator('.frame-body')
  const rows = top.locator('.paged-row')
  const scrolled = () => body.evaluate(({ scrollTop }) => scrollTop)
  const count = async (tab: string) =>
    Number((await top.getByRole('tab', { name: tab }).innerText()).match(/\d+/)?.[0])

  /** Scrolls on until a row is there, and gives it. */
  async function reach(place: number) {
    await eventually(async () => {
      await body.evaluate((list) => list.scrollTo(0, list.scrollHeight))
      return rows.count()
    }).toBeGreaterThan(place)
    await rows.nth(place).scrollIntoViewIfNeeded()
    return rows.nth(place)
  }
  async function openAndReturn(row: typeof rows) {
    await row.getByRole('heading').click()
    await page.locator('.page[data-route="/pages/CustomerDet/CustomerDet"]').waitFor()
    await page.goBack()
    await sees('名单库')
  }

  await tap('名单库')
  const lead = await reach(45)
  const own = await count('我的')
  const name = await lead.getByRole('heading').locator('span').innerText()
  const neighbour = await rows.nth(44).innerText()
  await lead.getByText('领取').click()
  await sees('领取成功。')
  await tap('确定')
  await eventually(() => count('我的')).toBe(own + 1)
  expect(await rows.nth(44).innerText()).toBe(neighbour)
  await eventually(scrolled).toBeGreaterThan(4000)

  await tap('我的')
  await tap('筛选')
  await page.getByRole('checkbox', { name: '准学员' }).click()
  await tap('确定')
  await top.getByPlaceholder('请输入学生姓名,电话').fill(name)
  await tap('搜索')
  await eventually(() => count('我的')).toBeLessThan(own)
  await openAndReturn(rows.filter({ hasText: name }).first())
  await tap('清除筛选')
  await top.getByLabel('清空搜索').click()
  await eventually(() => count('我的')).toBe(own + 1)

  const row = await reach(30)
  const left = await scrolled()
  await openAndReturn(row)
  expect(await scrolled()).toBe(left)

  await tap('开启指派到跟进人')
  await row.getByRole('radio').click()
  await tap('指派到跟进人')
  await tap('周雨薇')
  await tap('确定')
  await eventually(() => {
    const assignment = school.received.find(({ path }) => path.endsWith('/batchToFollowUser'))
    return school.records.customers.find(({ id }) => String(id) === assignment?.fields.batchId)?.followers
  }).toContain(23)
  expect(complaints).toEqual([])
})
