/** What keeps a classic order from being sent, told at its field. */
import type { Fault } from '@/controls/forms/faults'
import { accMul } from '@/shell/numbers'
import {
  excessOf,
  goodsTotal,
  soldGoods,
  type ClassicGoods,
  type ClassicLine,
  type ClassicOrder,
  type Floors,
} from './order'

function faultInLine(line: ClassicLine): { text: string; at: string } | undefined {
  const { course, offer, count, adviser } = line
  if (!course.id) return { text: '课程名称不能为空。', at: '课程名称' }
  if (!offer) return { text: '购买课包不能为空。', at: '购买课包' }
  // One and a half lessons may have been typed before a package was chosen.
  if (!count || (offer.id && !Number.isInteger(count)))
    return { text: offer.id ? '购买数必须填入正整数' : '购买数必须填入大于0的数字', at: '购买数' }
  const excess = excessOf(line)
  if (excess) return { ...excess, text: offer.id ? `[${offer.name}]${excess.text}` : excess.text }
  return adviser.userId ? undefined : { text: '学管师不能为空。', at: '学管师' }
}

function faultInGoods(line: ClassicGoods, floors: Floors): string | undefined {
  const gross = accMul(line.price, line.count)
  if (Number(line.reduction) > gross) return `购买${line.name}直减金额不能高于总价`
  const least = accMul(floors.get(line.id) ?? 0, line.count)
  return goodsTotal(line) < least ? `购买${line.name}优惠后的总价不能低于${least}元` : undefined
}

export function faultInOrder(order: ClassicOrder, floors: Floors): Fault | undefined {
  const { lines, sells, goods, gives, gifts } = order
  for (const [place, line] of lines.entries()) {
    const fault = faultInLine(line)
    if (fault) return { text: fault.text, at: [`course${place}`, fault.at] }
  }
  if (gives && !gifts.length) return '赠送物品不能为空'
  if (sells && !goods.length) return { text: '购买物品不能为空', at: ['购买装备'] }
  for (const [place, line] of soldGoods(order).entries()) {
    const text = faultInGoods(line, floors)
    if (text) return { text, at: [`goods${place}`] }
  }
  const isEmpty = !lines.length && !sells && !gives
  return isEmpty ? { text: '购买课程或物品不能为空', at: ['add'] } : undefined
}
