/** Asks for a day, a time, both or a month. */
import { yearsFromToday } from '@/shell/times'
import { showPicker } from './showPicker'

export interface DateChoice {
  title?: string
  /** "2024-03-05", "10:00", "2024-03-05 10:00" or "2024-03". It may lie outside the limits. */
  value?: string
  /** The first and last to offer; 60 years back to 2 years ahead for days and months. */
  min?: string
  max?: string
}

export type DateKind = 'date' | 'time' | 'moment' | 'month'

/** Nothing when the picker was dismissed; the value itself when it was left as it stood. */
const pick = (kind: DateKind, choice: DateChoice) =>
  showPicker(() => import('./DatePicker.vue'), { kind, ...choice })

const withLimits = ({ min, max, ...choice }: DateChoice) => ({
  ...choice,
  min: min || yearsFromToday(-60),
  max: max || yearsFromToday(2),
})

export const pickDate = (choice: DateChoice = {}) => pick('date', withLimits(choice))
export const pickMoment = (choice: DateChoice = {}) => pick('moment', withLimits(choice))
export const pickMonth = (choice: DateChoice = {}) => pick('month', withLimits(choice))
export const pickTime = (choice: DateChoice = {}) => pick('time', choice)
