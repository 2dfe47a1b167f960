/** A list that the server keeps as JSON text; anything unreadable counts as empty, and a row without anything as none. */
export function parseList<T>(text: string | null | undefined): T[] {
  try {
    const list: unknown = JSON.parse(text || '[]')
    return Array.isArray(list) ? (list as (T | null)[]).filter((row) => row !== null) : []
  } catch {
    return []
  }
}
