/** Bringing together what two people have changed of one record. */

type Fields = Record<string, unknown>

const isPlain = (value: unknown): value is Fields =>
  typeof value === 'object' &&
  value !== null &&
  [Object.prototype, null].includes(Object.getPrototypeOf(value))

/** A copy that later changes leave alone. */
export function copyOf<T>(value: T): T {
  if (Array.isArray(value)) return value.map(copyOf) as T
  if (!isPlain(value)) return value
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, copyOf(part)])) as T
}

export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

const ids = [
  'id',
  'tempId',
  'userId',
  'student_id',
  'studentId',
  'coursedetail_id',
  'orgId',
  'name',
  'title',
  'text',
]

/** What tells the items of a list apart: an id, else all that they hold. */
function keyOf(item: unknown): string {
  const id = isPlain(item) ? ids.map((name) => item[name]).find(Boolean) : undefined
  return JSON.stringify(id ?? item)
}

/** A new item has its id from the server: a save whose answer was lost has stored it all the same. */
function isStored(item: unknown, stored: unknown): boolean {
  if (!isPlain(item) || !isPlain(stored) || item.id || item.tempId) return false
  return Object.keys(item).every(
    (name) => ['id', 'tempId'].includes(name) || isSame(item[name], stored[name]),
  )
}

const byKey = (list: unknown[]) => new Map(list.map((item) => [keyOf(item), item]))

/** What the user added is added, what he took away is taken away; everything else is as others have left it. */
function mergeLists(before: unknown[], mine: unknown[], now: unknown[]): unknown[] {
  const [stood, held, others] = [byKey(before), byKey(mine), byKey(now)]
  // Without something of their own the items can't be told apart.
  if (held.size < mine.length || others.size < now.length) return mine
  const kept = [...others].flatMap(([key, item]) => {
    if (!held.has(key)) return stood.has(key) ? [] : [item]
    return [merge(stood.get(key), held.get(key), item)]
  })
  const came = [...others].flatMap(([key, item]) => (stood.has(key) ? [] : [item]))
  const added = [...held].flatMap(([key, item]) => (stood.has(key) || others.has(key) ? [] : [item]))
  return [...kept, ...added.filter((item) => !came.some((one) => isStored(item, one)))]
}

/**
 * What the server holds by `now`, with what the user has changed: `before` is what his page began with, `mine` what it
 * holds. Where both have changed the same field, his change counts.
 */
export function merge<T>(before: T, mine: T, now: T): T {
  if (isSame(before, mine)) return now
  if (isSame(before, now)) return mine
  if (Array.isArray(before) && Array.isArray(mine) && Array.isArray(now))
    return mergeLists(before, mine, now) as T
  if (!isPlain(before) || !isPlain(mine) || !isPlain(now)) return mine
  const names = Object.keys({ ...now, ...mine })
  return Object.fromEntries(names.map((name) => [name, merge(before[name], mine[name], now[name])])) as T
}

/** Whether others have taken away something that the user was changing: then merging drops what he has typed. */
export function isGone(before: unknown, mine: unknown, now: unknown): boolean {
  if (isSame(before, mine) || isSame(before, now)) return false
  if (Array.isArray(before) && Array.isArray(mine) && Array.isArray(now)) {
    const [stood, others] = [byKey(before), byKey(now)]
    return mine.some((item) => {
      const key = keyOf(item)
      if (!stood.has(key) || isSame(stood.get(key), item)) return false
      return !others.has(key) || isGone(stood.get(key), item, others.get(key))
    })
  }
  if (!isPlain(before) || !isPlain(mine) || !isPlain(now)) return false
  return Object.keys(mine).some((name) => isGone(before[name], mine[name], now[name]))
}
