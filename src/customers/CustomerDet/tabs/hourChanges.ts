import type { HourChange } from './operations'

/** Whether hours were added, taken or left as they are; and how the list draws the change, if in a way of its own. */
type Kind = readonly [text: string, sign: 1 | -1 | 0, form?: 'order' | 'lesson']

/** Every kind of change to a student's lesson hours, by the server's `record_type`. */
export const kinds: readonly Kind[] = [
  ['购买课时', 1, 'order'],
  ['销课', -1, 'lesson'],
  ['课时过期', 0],
  ['课时冲减', -1],
  ['订单作废', -1],
  ['导入课时', 1, 'order'],
  ['校对增加', 1],
  ['校对减少', -1],
  ['销课课时修改', 0],
  ['延长有效期', 0],
  ['转班转入', 1],
  ['转班转出', -1],
  ['转课转出', -1],
  ['结课操作', 0],
  ['退课操作', -1],
  ['作废清零', -1],
  ['操作记录撤销', 1],
  ['欠款自动入账', 1],
  ['导入赠送', 1, 'order'],
  ['下单赠送', 1, 'order'],
  ['初始化课时数据', 1],
  ['导入撤回', -1],
  ['转课作废返回', 1],
  ['转课下单', 1, 'order'],
  ['转课下单赠送', 1, 'order'],
  ['转校下单', 1, 'order'],
  ['转校下单赠送', 1, 'order'],
  ['转校操作', -1],
  ['转校作废返回', 1],
  ['课时清零', -1],
  ['课时清零撤回', 1],
  ['欠课时冲减', -1],
]

/** The `orderType` of an order that came from a transfer. */
const transfer = 3

const red = '#e4463b'
const blue = '#01A3F4'

/** What the list shows of a change. */
export function describeChange(change: HourChange) {
  const [kind, sign, form] = kinds[change.record_type] ?? ['其他', 0]
  const hours = `${sign < 0 ? '-' : '+'}${change.class_hour}课时`
  const color = sign < 0 ? red : blue
  const { orgName, course_name, course_detail, create_time, after_leftcount } = change
  const left = after_leftcount && `${after_leftcount}课时`

  if (form === 'order')
    return {
      title: change.record_type === 0 && change.orderType === transfer ? '转课转入' : kind,
      amount: change.course_detail_type === 1 ? '不限课时' : hours,
      color,
      facts: [
        ['所属校区：', orgName],
        ['课程：', course_name],
        ['课程课包：', course_detail],
        ['购买时间：', create_time],
        ['订单号：', change.order_num],
      ],
      orderId: change.order_id,
    } as const
  if (form === 'lesson')
    return {
      title: '出勤',
      amount: hours,
      color,
      facts: [
        ['所属校区：', orgName],
        ['上课老师：', change.teacher_name],
        ['课程：', course_name],
        ['销课课包：', course_detail],
        ['上课日期：', change.class_attendance_date],
        ['上课时间：', change.class_attendance_time],
        ['核销时间：', create_time],
        ['当前剩余：', left],
      ],
    } as const
  return {
    title: kind,
    amount: sign === 0 ? '无变动' : change.class_hour > 0 ? hours : '',
    color,
    facts: [
      ['所属校区：', orgName],
      ['课程：', course_name],
      ['课包：', course_detail],
      ['操作时间：', create_time],
      ['当前剩余：', left],
    ],
  } as const
}
