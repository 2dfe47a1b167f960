/** Opens a demo school. Each area of the app has a file of answers here. */
import { DemoSchool, type Switches } from './school'
import boards from './boards'
import controls from './controls'
import customers from './customers'
import customerTabs from './customerTabs'
import shell from './shell'
import studentLists from './studentLists'

export const openSchool = (switches?: Switches) =>
  new DemoSchool([...shell, ...controls, ...customers, ...customerTabs, ...studentLists, ...boards], switches)
export type { DemoSchool, Switches }
