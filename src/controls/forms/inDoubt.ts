import { NoAnswer } from '@/platform/requests'
import { changedData, type Changes } from '@/shell/changedData'
import { Complaint } from '@/shell/operation'

/**
 * For what must not be saved twice: without an answer it may have been saved all the same. The pages that show it load it
 * again, and the user is told where to look. `createRefund(…).catch(inDoubt('…', { order: true }))`
 */
export const inDoubt =
  (text: string, changes: Changes) =>
  (error: unknown): never => {
    if (!(error instanceof NoAnswer)) throw error
    changedData(changes)
    throw new Complaint(text)
  }
