/** What the student lists ask and change. */
import { operation } from '@/shell/operation'

interface Customer {
  id: number
}

/** Takes a customer of the public pool. */
export const claimAsMainOwner = operation<Customer>()({
  path: 'uniapp/intentionStudent/giveInMain',
  answer: {},
})
export const claimAsFollower = operation<Customer>()({ path: 'uniapp/intentionStudent/giveIn', answer: {} })

/** Gives a customer back to the public pool. */
export const giveUp = operation<Customer>()({ path: 'uniapp/intentionStudent/giveOut', answer: {} })

/** The schools and housing estates that customers come from. */
export const findOrigins = operation<object>()({
  path: 'uniapp/index/openStudentSearchTags',
  answer: { schools: [] as string[], communitys: [] as string[] },
})
