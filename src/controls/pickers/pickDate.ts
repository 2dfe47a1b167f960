import { showOver } from '@/platform/prompts'
import { yearsFromToday } from '@/shell/times'

export interface DateChoice {
  title?: string
  /** "2024-03-05", or "10:00" for a time. It may lie outside the limits. */
  value?: string
  /** The first and last to offer; 60 years back to 2 years ahead for dates. */
  min?: string
  max?: string
}

const pick = async (kind: 'date' | 'time', choice: DateChoice) =>
  showOver<string>((await import('./DatePicker.vue')).default, { kind, ...choice })

/** Lets the user pick a day. Nothing when the picker was dismissed; the value itself when it was left as it stood. */
export const pickDate = ({
  min = yearsFromToday(-60),
  max = yearsFromToday(2),
  ...choice
}: DateChoice = {}) => pick('date', { min, max, ...choice })

export const pickTime = (choice: DateChoice = {}) => pick('time', choice)
