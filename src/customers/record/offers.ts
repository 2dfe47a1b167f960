/** What the pages of a customer offer to the page above them. Each caller skips what the page beneath lacks. */
import type { Label, LabelGroup } from './customer'
import type { CustomerAnswer, StudentBean } from './operations'

declare module '@/platform/page' {
  interface PageOffers {
    /** The customer that the page shows; missing until it has loaded. */
    studentBean: StudentBean
    /** The labels chosen so far, for the label page to start with. */
    getCustomerTags: () => Label[]
    /**
     * Takes labels from the label page: a customer's saved labels as a list, or, when nothing was saved, the chosen
     * groups with the text of the intention level if one was chosen.
     */
    setCustomerTags(labels: Label[] | LabelGroup[], level?: string): void
    /** The record of the customer opened last was changed: a list shows the new data on the row. */
    customerChanged: (customer: CustomerAnswer) => void
    /** Takes the groups chosen from a catalogue other than that of the customer labels. */
    setTargetCustomerTags: (groups: LabelGroup[]) => void
    /** A trial lesson was booked. */
    submitTiYanKeCallback: () => unknown
    /** The follow-up records have changed: starts their list again. `followPage` must follow. */
    resetFollowPageOpt: () => void
    /** Loads the next follow-up records, unless some are on their way. */
    followPage: () => unknown
    /** The entries of the growth archive have changed. */
    findGrowupList: () => unknown
    /** The form records of the growth archive have changed. */
    findGrowupFormList: () => unknown
  }
}
