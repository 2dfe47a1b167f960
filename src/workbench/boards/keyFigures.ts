/** The figures that a principal keeps an eye on. They are why he opens the app, so they are asked for before it is drawn. */
import { periodOf } from '@/controls/figures/periods'
import type { Bench, BoardLimits } from '../bench'
import { managementGroups } from './catalogue'
import { findKeyFigures } from './operations'

type Groups = { figures: string[] }[]

/** A role may hold the names of single groups; one that holds none of them sees all. The school group may allow less. */
export function groupsOf(authors: string[], { management }: BoardLimits) {
  const named = managementGroups.filter(({ author }) => authors.includes(author))
  return (named.length ? named : managementGroups)
    .map((one) => ({
      ...one,
      figures: one.figures.filter((figure: string) => !management || management.includes(figure)),
    }))
    .filter(({ figures }) => figures.length)
}

export const chosenAmong = (groups: Groups, choice: string[]) =>
  choice.filter((name) => groups.some(({ figures }) => figures.includes(name)))

/**
 * Asks as soon as it is known which figures they are, and is done then: drawing would hold the question up. The board takes
 * the answer over if it still wants the same.
 */
export async function askEarly(bench: Bench, limits: BoardLimits): Promise<void> {
  const { keyChoice, authors, activeOrg } = bench
  bench.keyFigures = keyChoice?.then(({ list }) => {
    const options = chosenAmong(groupsOf(authors.value, limits), list)
    const fields = { ...periodOf(1), orgIds: activeOrg.value.orgId, options }
    const answer = findKeyFigures(fields)
    // The board tells of the failure.
    answer.catch(() => {})
    return { fields: JSON.stringify(fields), answer }
  })
  // The choice was asked for together with the workbench. When it comes much later, the menu doesn't wait for it.
  const shortly = new Promise((resolve) => setTimeout(resolve, 30))
  await Promise.race([bench.keyFigures?.catch(() => {}), shortly])
}

export async function takeKeyFigures(bench: Bench, fields: Parameters<typeof findKeyFigures>[0]) {
  const early = await bench.keyFigures?.catch(() => undefined)
  bench.keyFigures = undefined
  return early?.fields === JSON.stringify(fields) ? early.answer : findKeyFigures(fields)
}
