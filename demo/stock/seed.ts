import type { Seeds } from '../school'
import { campuses } from '../shell/seed'
import type { StockAmount } from './records'

const goods: [name: string, format: string, amount: number][] = [
  ['美术工具箱', '', 26],
  ['训练服套装', '蓝色 110cm', 12],
  ['训练服套装', '蓝色 120cm', -3],
  ['训练服套装', '蓝色 130cm', 8],
  ['编程教材', '', 0],
  ['24色水彩颜料', '', 41],
  ['儿童画架', '', 6],
  ['5号篮球', '', 15],
  ['机器人主控板', '标准版', 4],
]

const makeStock = (): StockAmount[] =>
  campuses.flatMap(({ orgId }, place) =>
    goods.map(([product_name, product_format, amount]) => ({
      orgId,
      product_name,
      product_format,
      amount: amount > 0 ? amount + place * 2 : amount,
    })),
  )

export default {
  stock: ({ rows }) => (rows ? makeStock() : []),
} satisfies Seeds
