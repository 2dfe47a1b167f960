/** Invented applications, and classes to choose students from. */
export interface SampleRow {
  /** 0 waits, 1 passed, 2 did not pass, 3 is under review. */
  state: 0 | 1 | 2 | 3
  /** 0: leave, 1: an expense. */
  applystyle: 0 | 1 | 2
  sytime: string
  leavetime: string
  leavestyle: string
  price?: string
  bz: string
  id: string
}

export const [applicant, approver, otherApprover] = ['王小明', '李老师', '张老师']

const row = (
  id: string,
  state: SampleRow['state'],
  day: number,
  more: Partial<SampleRow> = {},
): SampleRow => ({
  id,
  state,
  applystyle: 0,
  sytime: `2020-04-0${day}`,
  leavestyle: '事假',
  bz: '家中有事',
  leavetime: `2020年04月0${day}日10:00—11:00`,
  ...more,
})
const fare = { applystyle: 1, leavestyle: '车费报销', price: '120.00', bz: '外出教研的车费' } as const

const underReview = [row('1', 3, 1), row('1', 3, 2, { leavestyle: '病假', bz: '感冒' }), row('1', 3, 3, fare)]
const reviewed = [row('2', 1, 1), row('2', 1, 2, { leavestyle: '病假', bz: '感冒' }), row('2', 2, 3, fare)]
const awaiting = ([0, 1, 2] as const).map((applystyle) =>
  row('0', 0, 4, { applystyle, price: '860.00', ...(applystyle === 1 && { leavestyle: '车费报销' }) }),
)

/** By tab: of those who apply, and of those who decide. */
export const ownGroups = [[], underReview, reviewed]
export const reviewerGroups = [awaiting, [], underReview, reviewed]

export const classes = ['创意美术班', '少儿篮球班', '趣味编程班', '舞蹈启蒙班'].map((name, place) => ({
  name,
  students: ['李雷', '韩梅', '赵阳'].map((student, at) => ({
    name: `${student}${place * 3 + at + 1}`,
    campus: '示例校区',
  })),
}))
