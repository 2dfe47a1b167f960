/** Invented goods, warehouses and people for the layouts. */
import type { SampleBlock } from './SampleRecord.vue'

export const goodsName = '训练服套装'
export const format = '120cm；蓝色'
export const place = '示例校区/示例仓库'
export const day = '2024-03-05'
export const number = '202403050000000001'
export const person = '示例员工/2024-03-05 10:00:00'

export const goods: SampleBlock = {
  facts: [
    ['物品名称', goodsName],
    ['物品类型', '教学物品'],
    ['物品规格', format],
  ],
}

export const people = [
  ['制单校区：', '示例校区'],
  ['制单人/时间：', person],
  ['审核人/时间：', person],
] as const

/** The end of a transfer's document. */
export const transferEnd = (into: string): SampleBlock[] => [
  {
    facts: [
      ['调出校区/仓库', place],
      [into, place],
      ['调拨日期', day],
    ],
  },
  {
    facts: [
      ['调拨单号', `${number} 复制`],
      ['制单人/时间', person],
      ['审核人/时间', person],
    ],
  },
  { facts: [['备注', '调拨']] },
]
