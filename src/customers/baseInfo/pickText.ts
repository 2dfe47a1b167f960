import { showChoices } from '@/platform/prompts'
import { relations } from '../record/customer'

export const relationTexts: string[] = relations.slice(1).map(({ text }) => text)

/** Offers texts after "请选择", which stands for none. Gives the current one when the sheet was dismissed. */
export async function pickText(title: string, texts: string[], current: string): Promise<string> {
  return (await showChoices(['', ...texts], title, current, (text) => text || '请选择')) ?? current
}
