/** Growth archives of the demo school on the day it is opened. */
import { fillIn } from '../forms/seed'
import { time } from '../time'
import type { Customer, GrowthEntry, GrowthType } from './records'

export const growthTypes: GrowthType[] = [
  { id: 1, type_name: '课堂表现' },
  { id: 2, type_name: '作品展示' },
  { id: 3, type_name: '比赛获奖' },
]

const progress = fillIn(304, {
  本阶段目标: '独立完成一幅静物水彩',
  完成情况: '超出预期',
  进步明显的方面: '专注力,创造力',
  代表作品: 'static/growth/静物.svg',
  老师寄语: '期待你把看到的世界都画下来。',
})

const stories = [
  {
    title: '第一次独立完成水彩画',
    text: '今天用湿画法画了一片海，调色很大胆。\n收拾画具也比上次快了。',
    type: 2,
  },
  { title: '课堂积极发言', text: '主动回答了三个问题，还帮同桌找到了错误。', type: 1 },
  { title: '秋季阶段总结', text: '', type: 1, form: 304 },
  { title: '校区篮球友谊赛', text: '替补上场八分钟，投进两个球，获得“最佳拼搏奖”。', type: 3 },
]

export function makeGrowthEntries(customers: Customer[]): GrowthEntry[] {
  const students = customers.filter(({ studentType }) => studentType === 2)
  return students.flatMap(({ id: studentId }, place) =>
    stories.slice(0, 4 - (place % 5)).map(({ title, text, type, form = 0 }, row): GrowthEntry => ({
      id: 5001 + place * 10 + row,
      studentId,
      fileTitle: title,
      fileType: type,
      fileContent: text,
      form_id: form,
      form_json: form ? progress : '[]',
      media: [`static/growth/${title}.svg`, `static/growth/${title}2.svg`]
        .slice(0, (row + 2) % 3)
        .map((image, at) => ({ imageType: 0, image, imageContent: at ? '' : title })),
      creator_name: '周雨薇',
      createTime: time(-3 - row * 9, '17:40'),
    })),
  )
}
