/** The goods as orders offer them. */
import type { School } from '../school'
import { knownGoods } from './stock'

export const goodsOf = (school: School) => {
  const offered = knownGoods(school).filter(({ isOnSale }) => isOnSale)
  return offered.map(({ format: shopFormatStr, ...one }) => ({
    ...one,
    shopFormatStr,
    formatCount: offered.filter(({ name }) => name === one.name).length,
  }))
}
