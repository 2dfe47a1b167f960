/** Choosing labels from a catalogue. Labels come as a flat list and leave as groups. */
import type { Label, LabelGroup } from '../record/customer'
import type { CatalogueGroup } from './operations'

/** Labels that staff typed themselves travel as a group of this name. */
const customGroup = { name: '自定义标签', color: 'rgb(130,130,130)' }

export interface LabelChoice {
  text: string
  chosen: boolean
}

export interface ChoiceGroup {
  name: string
  color: string
  /** Whether several of its labels may be chosen. */
  several: boolean
  labels: LabelChoice[]
}

/** The catalogue with the given labels chosen. Those that it no longer holds are dropped. */
export function startChoice(catalogue: CatalogueGroup[], labels: Pick<Label, 'title' | 'tagName'>[]) {
  const isChosen = (title: string, tagName: string) =>
    labels.some((label) => label.title === title && label.tagName === tagName)
  const offered = catalogue.filter(({ details }) => details.length)
  const groups = offered.map(({ tagName: name, tagColor: color, selectType, details }): ChoiceGroup => ({
    name,
    color,
    several: selectType === 2,
    labels: details.map(({ tagName: text }) => ({ text, chosen: isChosen(name, text) })),
  }))
  const custom = labels.filter(({ title }) => title === customGroup.name).map(({ tagName }) => tagName)
  return { groups, custom }
}

/** Chooses a label, or gives it up. `single` allows one in all groups together. */
export function toggleLabel(groups: ChoiceGroup[], label: LabelChoice, single: boolean): void {
  const chosen = !label.chosen
  for (const { several, labels } of groups)
    if (single || (!several && labels.includes(label))) for (const other of labels) other.chosen = false
  label.chosen = chosen
}

/** What was chosen, as it is stored and handed to other pages. */
export function chosenGroups(groups: ChoiceGroup[], custom: string[]): LabelGroup[] {
  return [
    ...groups.map(({ name, color, labels }) => ({
      name,
      color,
      tags: labels.filter(({ chosen }) => chosen).map(({ text }) => text),
    })),
    { ...customGroup, tags: [...custom] },
  ].filter(({ tags }) => tags.length)
}
