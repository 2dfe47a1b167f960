/** Asks for one number in a dialog. */
import { showOver } from '@/platform/prompts'
import NumberDialog from './NumberDialog.vue'
import type { NumberRule } from './numberText'

export interface NumberQuestion extends NumberRule {
  title: string
  value: number | ''
  /** Stands behind the number. */
  unit?: string
  /** What is wrong with a confirmed number, and the nearest one that is allowed: both stand there for the user to see. */
  check?: (value: number) => { hint: string; instead: number } | undefined
}

/** Lets the user type a number. Gives nothing when the dialog was dismissed or left as it stood; an empty field counts as 0. */
export const askNumber = (question: NumberQuestion) => showOver(NumberDialog, question)
