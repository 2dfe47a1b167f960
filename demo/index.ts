/** Opens a demo school. Each area of the app has a file of answers here. */
import { DemoSchool, type Switches } from './school'
import boards from './boards'
import controls from './controls'
import customerForms from './customerForms'
import customers from './customers'
import customerTabs from './customerTabs'
import forms from './forms'
import homeBlocks from './homeBlocks'
import growth from './growth'
import labels from './labels'
import orgStaff from './orgStaff'
import shell from './shell'
import studentLists from './studentLists'
import workbench from './workbench'

export const openSchool = (switches?: Switches) =>
  new DemoSchool(
    [
      ...shell,
      ...controls,
      ...customers,
      ...customerForms,
      ...customerTabs,
      ...forms,
      ...growth,
      ...labels,
      ...orgStaff,
      ...workbench,
      ...boards,
      ...homeBlocks,
      ...studentLists,
    ],
    switches,
  )
export type { DemoSchool, Switches }
