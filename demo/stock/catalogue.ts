/** The goods that the school sells, in their formats. */
import type { School } from '../school'

const prices: Record<string, number> = {
  美术工具箱: 168,
  训练服套装: 239,
  编程教材: 58,
  '24色水彩颜料': 46,
  儿童画架: 129,
  '5号篮球': 98,
  机器人主控板: 399,
}

/** One row for each format, with an id of its own. */
export function goodsOf({ stock }: School) {
  const kinds = new Map(stock.map((one) => [`${one.product_name}/${one.product_format}`, one]))
  return [...kinds.values()].map(({ product_name: name, product_format: shopFormatStr }, place) => {
    const price = prices[name] ?? 50
    const formatCount = [...kinds.keys()].filter((key) => key.startsWith(`${name}/`)).length
    return {
      ...{ id: 601 + place, name, typeName: '教学物品', shopFormatStr, formatCount },
      ...{ price, minPrice: Math.floor(price * 0.8), costPrice: Math.floor(price * 0.6) },
    }
  })
}
