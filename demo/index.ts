/** Opens a demo school. Each area of the app has a folder here: its records, how they stand at first, its answers. */
import { DemoSchool, type Area, type Switches } from './school'

const areas = import.meta.glob<Area>('./*/index.ts', { eager: true, import: 'default' })

export const openSchool = (switches?: Switches) => new DemoSchool(Object.values(areas), switches)
export type { DemoSchool, Switches }
