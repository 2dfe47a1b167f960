/** Opens a demo school. Each area of the app has a folder here: its records, how they stand at first, its answers. */
import { liveThroughLastYear } from './past/live'
import { DemoSchool, type Area, type Switches } from './school'

const areas = import.meta.glob<Area>('./*/index.ts', { eager: true, import: 'default' })

export function openSchool(switches?: Switches): DemoSchool {
  const school = new DemoSchool(Object.values(areas), switches)
  if (switches?.past) liveThroughLastYear(school.records)
  return school
}
export type { DemoSchool, Switches }
