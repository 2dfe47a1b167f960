/** What is wrong with some goods of a form, told by their name and at their field. */
import type { Fault } from '@/controls/forms/faults'
import type { WarehouseGoods } from './operations'

type Goods = Pick<WarehouseGoods, 'name' | 'shopFormatStr'>

/** How the card of some goods is called in its form. */
export const cardOf = ({ name, shopFormatStr }: Goods) => [name, shopFormatStr].filter(Boolean).join(' ')

export const goodsFault = (goods: Goods, field: string, text: string): Fault => ({
  text: `${cardOf(goods)}：${text}`,
  at: [cardOf(goods), field],
})
