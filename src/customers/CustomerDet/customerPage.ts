/** What the parts of the customer detail page share: the one record, which its tabs read and its actions change. */
import { computed, inject, provide, ref, type InjectionKey } from 'vue'
import { useLoad } from '@/controls/useLoad'
import { $getActiveAuthors } from '@/shell/session'
import { findCustomer, type CustomerAnswer, type StudentBean } from '../operations'
import { displayName } from '../record'
import { changeSender } from './change'

/** What the page was opened with. */
interface Known {
  id?: string
  name?: string
}

function makeCustomerPage({ id, name = '' }: Known) {
  const record = useLoad(() => findCustomer({ id, getJob: 1 }))
  const authors = $getActiveAuthors() ?? []

  /** Shows what a change has done to the record. */
  function mirror({
    bean,
    ...others
  }: Partial<Omit<CustomerAnswer, 'bean'>> & { bean?: Partial<StudentBean> }): void {
    const known = record.value.value
    if (known) record.value.value = { ...known, ...others, bean: { ...known.bean, ...bean } }
    // A record that was on its way may still hold the old state.
    if (record.loading) void record.reload()
  }

  return {
    /** The customer id; the pages of fixed sample customers have none. */
    id,
    record,
    /** The customer; nothing until the record has loaded. */
    student: computed(() => record.value.value?.bean),
    /** What the customer is called; until the record has loaded, what the page was opened with. */
    name: computed(() => {
      const answer = record.value.value
      return answer ? displayName({ ...answer.bean, userNickName: answer.user.nickName }) : name
    }),
    /** Sends a change of the customer, to be mirrored when it was made. */
    change: changeSender(),
    mirror,
    /** Whether the active role, as it was when the page opened, holds the authority name. */
    may: (author: string) => authors.includes(author),
    /** The first and last day of the follow-ups and evaluations to show; empty for no limit. */
    days: ref({ begin: '', end: '' }),
    /** Counts the changes of lesson hours made here, so that every tab that lists hours notices them. */
    hoursChanged: ref(0),
  }
}

export type CustomerPage = ReturnType<typeof makeCustomerPage>

const key: InjectionKey<CustomerPage> = Symbol('customer')

/** For the page itself, once. */
export function provideCustomer(known: Known): CustomerPage {
  const page = makeCustomerPage(known)
  provide(key, page)
  return page
}

/** For the tabs and dialogs of the page. */
export function useCustomer(): CustomerPage {
  const page = inject(key)
  if (!page) throw new Error('Only the parts of the customer detail page share its customer')
  return page
}

/** What the page asks of a tab. A tab is created when it is first shown and loads itself then. */
export interface CustomerTab {
  /** The tab is chosen again, unless it has its own way for that, or its content has changed. */
  reload: () => unknown
  /** The tab is chosen again: its rows stay and the next page follows, or it has nothing newer to ask for. */
  chooseAgain?: () => unknown
}
