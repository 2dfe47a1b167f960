import { NoAnswer } from '@/platform/requests'
import { Refusal } from '@/shell/operation'

/**
 * The students of a class. Where there are none, one server refuses to list them and another leaves the list out. Of a class
 * that counts students neither tells anything, and of one that doesn't count them a refusal tells as little: they must not be
 * taken for none.
 */
export async function studentsOfClass<Row>(
  asked: Promise<{ data?: Row[] }>,
  /** How many the record of the class counts, if it does. */
  counted: () => Promise<number | undefined> | number | undefined,
): Promise<Row[]> {
  let refusal: unknown
  const found = await asked.catch((error: unknown) => {
    if (!(error instanceof Refusal)) throw error
    refusal = error
  })
  if (found?.data) return found.data
  const count = await counted()
  if (refusal && count !== 0) throw refusal
  if (count) throw new NoAnswer()
  return []
}
