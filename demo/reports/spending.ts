import { $parseNumber } from '../../src/shell/numbers'
import { packageFor } from '../orders/packages'
import { hoursTaken } from '../teaching/lessons'
import type { Sight, Visit } from '../workbench/figures'

/** Lessons that were taken of what a student has bought, and what they are worth. */
export const spendingIn = ({ school, visits }: Sight): (Visit & { hours: number; money: number })[] =>
  visits.flatMap((visit) => {
    const { lesson, place, student } = visit
    const hours = hoursTaken(lesson, place)
    if (!hours) return []
    const bought = place.trial ? undefined : packageFor(school, lesson, student.id)
    return [
      { ...visit, hours, money: bought ? $parseNumber((bought.price / (bought.count || 1)) * hours) : 0 },
    ]
  })
