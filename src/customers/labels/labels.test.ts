import { expect, test, vi } from 'vitest'
import { openOver } from '~/tests/openApp'
import { chosenGroups, startChoice, toggleLabel } from './choice'

const page = '/pages/addcustomerLabel/addcustomerLabel'
const save = 'uniapp/intentionStudent/saveTags'

const catalogue = [
  {
    tagName: '兴趣',
    tagColor: 'rgb(1,2,3)',
    selectType: 2,
    details: [{ tagName: '美术' }, { tagName: '篮球' }],
  },
  {
    tagName: '时间',
    tagColor: 'rgb(4,5,6)',
    selectType: 1,
    details: [{ tagName: '周六' }, { tagName: '周日' }],
  },
]
const customerTags = [
  { title: '时间', tagName: '周日', color: 'rgb(4,5,6)' },
  { title: '兴趣', tagName: '已停用', color: 'rgb(1,2,3)' },
  { title: '自定义标签', tagName: '怕生', color: 'rgb(130,130,130)' },
]
const custom = { name: '自定义标签', color: 'rgb(130,130,130)', tags: ['怕生'] }
const sunday = { name: '时间', color: 'rgb(4,5,6)', tags: ['周日'] }
const answers = { 'uniapp/intentionStudent/tags': { tags: catalogue, customerTags } }

test.each([
  { taps: [], single: false, chosen: ['时间：周日'] },
  { taps: ['周六'], single: false, chosen: ['时间：周六'] },
  { taps: ['周日'], single: false, chosen: [] },
  { taps: ['篮球', '美术'], single: false, chosen: ['兴趣：美术,篮球', '时间：周日'] },
  { taps: ['篮球', '美术', '篮球'], single: false, chosen: ['兴趣：美术', '时间：周日'] },
  { taps: ['篮球'], single: true, chosen: ['兴趣：篮球'] },
])('tapping $taps with one label in all $single chooses $chosen', ({ taps, single, chosen }) => {
  const { groups } = startChoice(catalogue, customerTags)
  const labels = groups.flatMap((group) => group.labels)
  for (const text of taps)
    toggleLabel(
      groups,
      labels.find((label) => label.text === text)!,
      single,
    )
  expect(chosenGroups(groups, []).map(({ name, tags }) => `${name}：${tags.join()}`)).toEqual(chosen)
})

test("a customer's labels are saved as groups and told to the page beneath as a list", async () => {
  const setCustomerTags = vi.fn()
  const app = await openOver({ setCustomerTags }, `${page}?id=1002`)
  await app.tap('周六')
  await app.tap('+自定义标签')
  await app.fill('请输入', '喜欢恐龙')
  await app.tap('保存')
  await app.sees('提交成功。')
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/beneath'])
  const [{ json = '' } = {}] = app.sent(save)
  expect((JSON.parse(json) as { name: string }[]).map(({ name }) => name)).toEqual([
    '兴趣方向',
    '上课时间',
    '自定义标签',
  ])
  expect(setCustomerTags.mock.lastCall).toEqual([
    [
      { title: '兴趣方向', tagName: '篮球', color: 'rgb(51,112,255)' },
      { title: '上课时间', tagName: '周六', color: 'rgb(111,66,193)' },
      { title: '自定义标签', tagName: '喜欢恐龙', color: 'rgb(130,130,130)' },
    ],
  ])
})

test.each([
  { query: 'showIntentionality=1&intentionalityActive=有希望', taps: [], args: [[sunday, custom], '有希望'] },
  { query: 'showIntentionality=1&intentionalityActive=有希望', taps: ['有希望'], args: [[sunday, custom]] },
  { query: 'intentionalityActive=有希望', taps: ['周日'], args: [[custom]] },
])('without a customer the page beneath gets the groups: $query, $taps', async ({ query, taps, args }) => {
  const offers = { getCustomerTags: () => customerTags, setCustomerTags: vi.fn() }
  const app = await openOver(offers, `${page}?${query}`, { answers })
  for (const text of [...taps, '确定']) await app.tap(text)
  await expect.poll(app.stack).toEqual(['/beneath'])
  expect(offers.setCustomerTags.mock.calls).toEqual([args])
  expect(app.sent(save)).toEqual([])
})

test.each(['setTargetCustomerTags', 'startPullDownRefresh'] as const)(
  'of the methods that the address names, only a known one is called: %s',
  async (callbacks) => {
    const offers = { setTargetCustomerTags: vi.fn(), startPullDownRefresh: vi.fn(), setCustomerTags: vi.fn() }
    const app = await openOver(offers, `${page}?single=1&targetType=6&callbacks=${callbacks}`)
    await app.tap('续费')
    await app.tap('转介绍')
    expect(app.shows('其他标签')).toBe(false)
    await app.tap('确定')
    await expect.poll(app.stack).toEqual(['/beneath'])
    const enrolment = { name: '报名标签', color: 'rgb(43,164,113)', tags: ['转介绍'] }
    expect(offers.setTargetCustomerTags.mock.calls).toEqual(
      callbacks === 'setTargetCustomerTags' ? [[[enrolment]]] : [],
    )
    expect(offers.startPullDownRefresh).not.toHaveBeenCalled()
    expect(offers.setCustomerTags).not.toHaveBeenCalled()
  },
)

test('a typed label goes once its removal is confirmed', async () => {
  const offers = { getCustomerTags: () => customerTags.slice(2), setCustomerTags: vi.fn() }
  const app = await openOver(offers, page, { answers })
  await app.tap('怕生')
  await app.sees('是否删除怕生')
  await app.tap('确定')
  await app.loses('是否删除怕生')
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/beneath'])
  expect(offers.setCustomerTags.mock.calls).toEqual([[[]]])
})

test('nothing can be saved before the catalogue is there, and a refused save keeps the choice', async () => {
  const refuse = { 'uniapp/intentionStudent/tags': '标签服务暂停' }
  const app = await openOver({}, `${page}?id=1002`, { refuse })
  await app.sees('标签服务暂停')
  expect(app.shows('保存')).toBe(false)
  app.school.switches = { refuse: { [save]: '您没有修改标签的权限' } }
  await app.tap('重新加载')
  await app.tap('周日')
  await app.tap('保存')
  await app.sees('您没有修改标签的权限')
  await app.tap('确定')
  app.school.switches = {}
  await app.tap('保存')
  await app.sees('提交成功。')
  await app.tap('确定')
  await expect.poll(app.stack).toEqual(['/beneath'])
  expect(app.sent(save)[1]).toEqual(app.sent(save)[0])
})

test('the encouragement page shows no typed labels, but keeps them', async () => {
  const app = await openOver({}, '/pages/addencouageLabel/addencouageLabel?id=1002', { answers })
  await app.sees('添加鼓励标签')
  await app.tap('周六')
  expect(app.shows('怕生')).toBe(false)
  await app.tap('保存')
  await app.sees('提交成功。')
  expect(JSON.parse(app.sent(save)[0]!.json!)).toEqual([{ ...sunday, tags: ['周六'] }, custom])
})
