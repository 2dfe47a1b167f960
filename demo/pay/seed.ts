import type { Seeds } from '../school'
import { clock, date, time } from '../time'
import type { SalaryItem, SalarySheet } from './records'

const items: [name: string, field: string, type: 0 | 1, shown: boolean][] = [
  ['底薪', 'baseSalary', 0, true],
  ['绩效奖金', 'achievementsPrice', 0, true],
  ['职务津贴', 'postPrice', 0, false],
  ['交通补贴', 'trafficPrice', 0, true],
  ['住宿补贴', 'homePrice', 0, false],
  ['就餐住宿', 'eatPrice', 0, false],
  ['其他住宿', 'otherPrice', 0, false],
  ['社保', 'socialPrice', 1, true],
  ['考勤', 'checkPrice', 1, true],
  ['个人所得税', 'personPrice', 1, false],
  ['制度扣款', 'systemPrice', 1, false],
]

const monthBefore = (steps: number) => clock().startOf('month').subtract(steps, 'month').format('YYYY-MM')

/** The month before the last one is settled, the last one was begun. */
const makeSheets = (): SalarySheet[] => [
  {
    id: 72002,
    month: monthBefore(1),
    state: 'draft',
    createTime: time(-1, '18:10'),
    reviewerId: 21,
    amounts: new Map([[23, { achievementsPrice: 300, remark: '作品展加班' }]]),
  },
  {
    id: 72001,
    month: monthBefore(2),
    state: 'reviewed',
    reviewerId: 21,
    createTime: `${monthBefore(1)}-03 17:20:00`,
    amounts: new Map(),
  },
]

export default {
  /** A teacher asked about one of his last lessons, and was answered. */
  payAppeals: ({ lessons }) => {
    const [lesson] = lessons.filter(({ finished, teacherId }) => finished && teacherId === 23).slice(-3)
    if (!lesson) return []
    const reply = { content: '已核对，本节课酬无误，缺勤学员不计入人数。', time: time(-1, '21:00') }
    return [{ lessonId: lesson.id, content: '实际到课人数多于结算人数', time: time(-1, '19:20'), reply }]
  },
  missingLessons: ({ rows }) =>
    rows
      ? [
          {
            userId: 23,
            day: date(-5),
            start: '18:30',
            end: '20:00',
            time: time(-4, '09:10'),
            content: '周末作品展的加课没有排进课表',
            reply: { content: '请先把上课学员名单发给我，再补排。', userId: 21, time: time(-3, '10:00') },
          },
        ]
      : [],
  salaryItems: () =>
    items.map(([name, field, type, shown], place): SalaryItem => ({
      id: place + 1,
      name,
      field,
      type,
      shown,
    })),
  salarySheets: ({ rows }) => (rows ? makeSheets() : []),
} satisfies Seeds
