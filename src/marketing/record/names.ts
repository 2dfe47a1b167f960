/** Names as buyers write them. */
import { decodeNickname } from '@/customers/data'

/** Cut where a line would grow too long, but never within a character of two units, as an emoji is. */
export function shortNickname(escaped: string): string {
  const name = decodeNickname(escaped)
  if (name.length <= 15) return name
  return `${name.slice(0, /[\ud800-\udbff]/.test(name[14]!) ? 14 : 15)}...`
}
