/** Opens a demo school. Each area of the app has a file of answers here. */
import { DemoSchool, type Switches } from './school'
import boards from './boards'
import controls from './controls'
import customers from './customers'
import customerTabs from './customerTabs'
import forms from './forms'
import homeBlocks from './homeBlocks'
import labels from './labels'
import shell from './shell'
import studentLists from './studentLists'
import workbench from './workbench'

export const openSchool = (switches?: Switches) =>
  new DemoSchool(
    [
      ...shell,
      ...controls,
      ...customers,
      ...customerTabs,
      ...forms,
      ...labels,
      ...workbench,
      ...boards,
      ...homeBlocks,
      ...studentLists,
    ],
    switches,
  )
export type { DemoSchool, Switches }
