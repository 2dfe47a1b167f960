/** A list that the server keeps as JSON text; anything unreadable counts as empty. */
export function parseList<T>(text: string | null | undefined): T[] {
  try {
    const list: unknown = JSON.parse(text || '[]')
    return Array.isArray(list) ? (list as T[]) : []
  } catch {
    return []
  }
}
