import { Refusal } from '@/shell/operation'

/**
 * A server may refuse to list the students of a class that has none. Of any other class a refusal tells nothing, and its
 * students must not be taken for none: `findStudents(…).catch(noneIf(count === 0))`.
 */
export const noneIf = (isEmpty: boolean) => (error: unknown) => {
  if (isEmpty && error instanceof Refusal) return { data: [] }
  throw error
}
