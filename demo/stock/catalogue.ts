/** The goods as orders offer them. */
import type { School } from '../school'

export const goodsOf = ({ goods }: School) =>
  goods.map(({ format: shopFormatStr, ...one }) => ({
    ...one,
    shopFormatStr,
    formatCount: goods.filter(({ name }) => name === one.name).length,
  }))
