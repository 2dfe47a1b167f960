/** What pages of many areas offer to the page above them. What one area alone offers is declared there. */
import type { ActiveOrg } from './session'

declare module '@/platform/page' {
  interface PageOffers {
    /** The campus selection that the page works with. */
    activeOrg: ActiveOrg
    /** A copy of it. */
    getTheActiveOrg: () => ActiveOrg
    /** Reloads the page as a pull-down does. */
    startPullDownRefresh: () => unknown
    /** Goods or their stock were changed. */
    resetInitData: () => unknown
  }
}
