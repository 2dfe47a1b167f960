/** Asks for a province, a city and a district. */
import { showOver } from '@/platform/prompts'

export interface RegionChoice {
  title?: string
  /** The names of province, city and district; empty before the first choice. */
  value?: string[]
}

/** Lets the user pick a district. Nothing when the picker was dismissed; the value itself when it was left as it stood. */
export async function pickRegion(choice: RegionChoice = {}): Promise<string[] | undefined> {
  return showOver((await import('./RegionPicker.vue')).default, choice)
}
