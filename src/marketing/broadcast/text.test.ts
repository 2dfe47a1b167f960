import { expect, test } from 'vitest'
import { filling, keycaps, placeRows, type Rank, type RankedBy } from './ranks'
import { changeBonus, changePool, fillCampuses, fillCounts, fillPool, fillStaff } from './text'

const row = (name: string, formed: number, opened = formed): Rank => ({ name, formed, opened })

test.each<[RankedBy, Rank[], string]>([
  ['opened', [row('其他', 0, 9), row('甲', 1, 3), row('乙', 0, 5), row('丙', 9, 5)], '乙1 丙1 甲2'],
  ['formed', [row('甲', 5), row('无归属', 5), row('乙', 5), row('丙', 3), row('丁', 3)], '甲1 乙1 丙2 丁2'],
  ['both', [row('甲', 4, 9), row('乙', 4, 3), row('丙', 2, 9)], '甲1 乙2 丙3'],
])('places by teams %s', (by, rows, places) => {
  expect(
    placeRows(rows, by)
      .map(({ name, place }) => name + place)
      .join(' '),
  ).toBe(places)
})

test('a list of the first three names whoever is level with the third', () => {
  const rows = [5, 4, 3, 3, 2].map((formed, place) => row(`老师${place}`, formed))
  expect(fillStaff('=内容', rows, '', 3).match(/老师/g)).toHaveLength(4)
})

test('places are written in keys, and names filled up to one width', () => {
  const plain = (place: number) => keycaps(place).replace(/[\ufe0f\u20e3]/g, '·')
  expect([1, 9, 11, 20].map(plain)).toEqual(['1·', '9··', '1·1·', '2·0··'])
  expect(keycaps(10)).toBe('\u{1f51f}')
  expect(
    [filling('星河校区'), filling('星河校区', 12), filling('很长很长的校区名')].map((one) => one.length),
  ).toEqual([16, 8, 0])
})

test('a template is filled with counts, lines, and praise for the first two places', () => {
  const counts = { today_open: 7, today_success: 3, success: 20, time_count: 0 }
  const template =
    '=now 开团=今日开团 再说=今日开团 成团=今日成团，奖金池：=总奖金元 00:00-00:00\n=内容\n恭喜=校区1第一名奖励=奖金1元\n\n恭喜=校区2第二名奖励=奖金2元\n\n多余'
  const counted = fillCounts(template, counts, '14:05')
  const bonuses = { pool: '300', first: '50', second: '' }
  const made = fillCampuses(
    counted,
    [row('A$&', 0, 5), row('B', 0, 5), row('C', 0, 3)],
    'opened',
    '14:00-16:00',
    bonuses,
  )
  expect(fillCampuses(counted, [row('A', 0), row('B', 0)], 'opened', '', bonuses)).not.toContain('恭喜')
  const text = fillPool(made, '300')
  expect(text.split('\n').filter((line) => !line.includes('\t'))).toEqual([
    '14:05 开团7 再说=今日开团 成团3，奖金池：300元 14:00-16:00',
    '',
    '恭喜A$&第一名奖励50元',
    '',
    '恭喜B第一名奖励50元',
    '',
    '恭喜C第二名奖励0元',
  ])

  const changed = changePool(`${text}\n门票：20元`, made, '300', '500.5')
  expect(changed).toContain('奖金池：500.5元')
  expect(changed).toContain('门票：20元')
  expect(changeBonus(changed, '第一名', '80').match(/第一名奖励80元/g)).toHaveLength(2)
})
