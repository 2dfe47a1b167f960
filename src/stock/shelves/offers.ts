/** What the page of some goods offers to the page of their formats. */
import type { FormatItem } from '../record/formats'
import type { GoodsRecord } from '../record/operations'
import type { OnSale } from './operations'

declare module '@/platform/page' {
  interface PageOffers {
    /** What the goods differ in: the page's own list, to be changed in place. */
    postShoplibFormat: () => FormatItem[]
    /** The goods as they are saved, format by format. */
    getGoodsDetail: () => GoodsRecord[]
    /** Takes what is on sale. */
    getIsDisPlayJson: (formats: OnSale[]) => void
  }
}
