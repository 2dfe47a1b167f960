/** The first figures of a role. They are why its user opens the app, so they are asked for before their board is drawn. */
import { periodOf } from '@/controls/figures/periods'
import type { Bench, BoardLimits } from '../bench'
import { findHiddenFigures, findKeyChoice, findKeyFigures, findOwnFigures } from './operations'
import {
  askEarly,
  choiceFields,
  chosenAmong,
  groupsOf,
  hiddenFields,
  holds,
  ownBoards,
  ownChosen,
  ownFields,
} from './questions'

/**
 * Asks which figures they are, together with what the workbench shows. The school's come first for whoever sees them; his own
 * wait for their board then.
 */
export function askChoice(bench: Bench): void {
  bench.early.clear()
  if (holds(bench, '校长看板')) void askEarly(bench, findKeyChoice, choiceFields(bench))
  else if (ownBoards.some((board) => holds(bench, board)))
    void askEarly(bench, findHiddenFigures, hiddenFields(bench))
}

/** Asks for the figures as soon as it is known which they are, and is done then: drawing would hold the question up. */
export async function askFigures(bench: Bench, shown: string[], limits: BoardLimits): Promise<void> {
  async function askNow() {
    if (shown.includes('校长看板')) {
      const { list } = await askEarly(bench, findKeyChoice, choiceFields(bench))
      const options = chosenAmong(groupsOf(bench.authors.value, limits), list)
      void askEarly(bench, findKeyFigures, { ...periodOf(1), ...choiceFields(bench), options })
    } else if (!holds(bench, '校长看板') && ownBoards.some((board) => shown.includes(board))) {
      const { salesList: sales, eduList: teaching } = await askEarly(
        bench,
        findHiddenFigures,
        hiddenFields(bench),
      )
      const figures = ownChosen(limits, { sales, teaching })
      void askEarly(bench, findOwnFigures, ownFields(bench, periodOf(0), figures))
    }
  }
  // When the choice comes much later than the workbench, the menu doesn't wait for it.
  const shortly = new Promise((resolve) => setTimeout(resolve, 30))
  await Promise.race([askNow().catch(() => {}), shortly])
}
