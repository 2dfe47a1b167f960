/**
 * Bringing together what two people have changed of one record. What is never mixed from both of them is a unit: a field, a
 * row, or all of something.
 */

/** What can be compared without knowing more about it. */
export type Plain = string | number | boolean | null | undefined

interface RowUnits<R> {
  /** What tells the rows apart. One without it is new. */
  key: keyof R & string
  /** What the user types of a row, where the server changes the rest by itself. */
  typed?: readonly (keyof R & string)[]
  /** The units within a row, where it is more than one. */
  parts?: Units<R>
}

type Rows = readonly unknown[]
type ListsOf<T> = { [N in keyof T]-?: Extract<T[N], Rows> extends never ? never : N }[keyof T]
type FieldUnits<T> = { [N in ListsOf<T>]: Units<T[N]> } & {
  [N in Exclude<keyof T, ListsOf<T>>]?: Units<T[N]>
} & {
  /** Fields that say something only with each other, as a day and its time. */
  together?: readonly (readonly (keyof T)[])[]
  /**
   * Fields that say something only under the first of them, as the rooms of a campus: where two people hold it to be another, they
   * are never mixed; else each has its own units.
   */
  under?: readonly (readonly (keyof T)[])[]
}

/**
 * The units of a value: all of it (`whole`); `each` value of a list; its rows, by their key or by the `places` that they never
 * leave; or the fields of a record, where every list among them says what its units are.
 */
export type Units<T> =
  | 'whole'
  | (NonNullable<T> extends readonly (infer R)[]
      ? R extends Plain
        ? 'each'
        : RowUnits<R> | 'places'
      : NonNullable<T> extends Plain
        ? never
        : FieldUnits<NonNullable<T>>)

type Fields = Record<string, unknown>
type AnyUnits = 'whole' | 'each' | 'places' | Fields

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

/** The address of a stored file is signed anew with each answer. That of a page, and a question, say something behind the mark. */
const unsigned = (text: string) =>
  text.replace(/^([^\s<>{}?]+\.(?!html?\b|php|jsp|asp)\w{2,5})\?\S+=\S*$/, '$1')

/** Servers write the same number now as a text, and nothing now as null, now not at all. */
function written(value: unknown): unknown {
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' && value
    ? unsigned(value)
    : value === '' || value === null
      ? undefined
      : value
}
/** A record is the same in whatever order its fields come. */
const inOrder = (value: unknown) =>
  isPlain(value)
    ? Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
    : value
const textOf = (value: unknown) => JSON.stringify(value, (_, part: unknown) => inOrder(written(part)))
export const isAlike = (one: unknown, other: unknown) => textOf(one) === textOf(other)

/** Values, or lists of them. Never a record: it holds more than the app knows, and changes though nobody has touched it. */
export type Seen = Plain | readonly Seen[]
export const isSame: (one: Seen, other: Seen) => boolean = isAlike

export interface Sides<T = unknown> {
  /** What the user's page began with. */
  before: T
  /** What it holds. */
  mine: T
  /** What the server holds. */
  now: T
}

/** Tells of a unit that both have changed, and what the others have made of it: `isRemoved` of a row that the user has removed. */
type Clash = (unit: string, theirs: unknown, isRemoved?: boolean) => void

function mergeWhole({ before, mine, now }: Sides, path: string, clash: Clash): unknown {
  if (isAlike(before, mine) || isAlike(mine, now)) return now
  if (!isAlike(before, now)) clash(path, now)
  return mine
}

/** What tells whether the user has changed a row: all of it, unless the server changes the rest by itself. */
const typedOf = (row?: Fields, typed?: readonly string[]) =>
  typed && row ? typed.map((name) => row[name]) : row

/**
 * Rows that were sent without a key have got one by now. They are those that others can't have brought: of the same content, else in
 * the same order. One that is not there was removed by others. It begins as the server holds it, who may have filled something in.
 */
function withKeys({ before, mine, now }: Sides<Rows>, key: string): Sides<Rows> {
  const isNew = (row: unknown) => !(row as Fields)[key]
  const sent = before.filter(isNew)
  if (!sent.length || now.some(isNew)) return { before, mine, now }
  const known = new Set([...before, ...mine].map((row) => written((row as Fields)[key])))
  const came = now.filter((row) => !known.has(written((row as Fields)[key]))) as Fields[]
  const keyed = (row: unknown, { [key]: id }: Fields) => ({ ...(row as Fields), [key]: id })
  const stored = sent.map((row) => {
    const place = came.findIndex((one) => isAlike(keyed(row, one), one))
    return place < 0 ? undefined : came.splice(place, 1)[0]
  })
  if (came.length === stored.filter((one) => !one).length)
    for (const [place, one] of stored.entries()) stored[place] = one ?? came.shift()

  /** Which of the sent rows he holds: those that he has left alone, then those that he has left most of. */
  const places = new Map<unknown, number>()
  const free = new Set(sent.keys())
  const likeness = (row: unknown, place: number) =>
    Object.entries(row as Fields).filter(([name, part]) => isAlike(part, (sent[place] as Fields)[name]))
      .length
  const likest = (row: unknown) =>
    [...free].sort((one, other) => likeness(row, other) - likeness(row, one))[0]
  for (const find of [(row: unknown) => [...free].find((one) => isAlike(sent[one], row)), likest])
    for (const row of mine.filter((one) => isNew(one) && !places.has(one))) {
      const place = find(row)
      if (place !== undefined && free.delete(place)) places.set(row, place)
    }
  /** What he has changed of it since lies over what the server holds. */
  function corrected(row: unknown): Rows {
    const place = places.get(row)
    if (place === undefined) return [row]
    const [was, one] = [sent[place] as Fields, stored[place]]
    if (!one) return isAlike(row, was) ? [] : [row]
    const changed = Object.entries(row as Fields).filter(([name, part]) => !isAlike(part, was[name]))
    return [{ ...one, ...Object.fromEntries(changed) }]
  }
  return {
    before: before.flatMap((row) => (isNew(row) ? (stored[sent.indexOf(row)] ?? []) : [row])),
    mine: mine.flatMap(corrected),
    now,
  }
}

function mergeRows(given: Sides<Rows>, units: AnyUnits, path: string, clash: Clash): Rows {
  const { key = '', typed, parts } = units as { key?: string; typed?: readonly string[]; parts?: AnyUnits }
  const sides = key ? withKeys(given, key) : given
  function keyOf(row: unknown): string {
    const id = key ? (row as Fields)[key] : row
    return id ? String(written(id)) : ''
  }
  const byKey = (rows: Rows) =>
    new Map(rows.filter(keyOf).map((row) => [keyOf(row), row as Fields | undefined]))
  const [before, mine, now] = [byKey(sides.before), byKey(sides.mine), byKey(sides.now)]
  // Rows that can't be told apart are one unit. Only new ones may lack their key, and those that were sent and did not arrive.
  const [sent = [], still = []] = [sides.before, sides.now].map((rows) => rows.filter((row) => !keyOf(row)))
  const isTold = now.size + still.length === sides.now.length && isAlike(sent, still)
  if (mine.size < sides.mine.filter(keyOf).length || !isTold) return mergeWhole(sides, path, clash) as Rows

  function rowOf(id: string): unknown[] {
    const [stood, held, found] = [before, mine, now].map((rows) => rows.get(id))
    const at = `${path}/${id}`
    if (parts && stood && held && found)
      return [mergePart({ before: stood, mine: held, now: found }, parts, at, clash)]
    const row = { before: typedOf(stood, typed), mine: typedOf(held, typed), now: typedOf(found, typed) }
    const merged = mergeWhole(row, at, held ? clash : () => clash(at, found, true))
    if (merged === undefined) return []
    if (!held || !found || merged === row.now) return [found ?? held]
    return [typed ? { ...found, ...Object.fromEntries(typed.map((name) => [name, held[name]])) } : held]
  }

  const came = [...now.keys()].filter((id) => !before.has(id) && !mine.has(id))
  /** A new row is there already when it was saved without an answer. What was left empty may have been filled in there. */
  function isStored(row: unknown): boolean {
    const filled = Object.entries(row as Fields).filter(([name, part]) => name !== key && !isAlike(part, ''))
    return (
      filled.length > 0 &&
      came.some((id) => filled.every(([name, part]) => isAlike(part, now.get(id)![name])))
    )
  }
  const fresh = sides.mine.filter((row) => !keyOf(row) && !isStored(row))
  const sequence = (rows: typeof now, like: typeof now) =>
    [...rows.keys()].filter((id) => like.has(id)).join()
  const isArranged = sequence(mine, before) !== sequence(before, mine)
  const isAsBefore = [...now.keys()].join() === [...before.keys()].join()
  // A row that he has removed is among them: others may have changed it.
  const orders = [mine, now].map((rows) => [...rows.keys()])
  const order = (isArranged || isAsBefore ? orders : orders.reverse()).flat()
  return [...[...new Set(order)].flatMap(rowOf), ...fresh]
}

function mergePart(sides: Sides, units: AnyUnits, path: string, clash: Clash): unknown {
  const { before, mine, now } = sides
  if (units === 'whole') return mergeWhole(sides, path, clash)
  if (Array.isArray(before) && Array.isArray(mine) && Array.isArray(now)) {
    if (units !== 'places') return mergeRows({ before, mine, now }, units, path, clash)
    if (mine.length !== before.length || mine.length !== now.length) return mergeWhole(sides, path, clash)
    return mine.map((row, place) =>
      mergeWhole({ before: before[place], mine: row, now: now[place] }, `${path}/${place}`, clash),
    )
  }
  if (!isPlain(before) || !isPlain(mine) || !isPlain(now)) return mergeWhole(sides, path, clash)
  const {
    together = [],
    under = [],
    ...own
  } = units as { [field: string]: unknown } & Partial<Record<'together' | 'under', string[][]>>
  const isOne = ([name = '']: string[]) =>
    isAlike(before[name], mine[name]) && isAlike(before[name], now[name])
  const parted = under.filter((names) => !isOne(names))
  const joined = [
    ...parted,
    ...together.filter((names) => !parted.flat().some((name) => names.includes(name))),
  ]
  function told(value: unknown, units: unknown): unknown {
    const { key = '', typed } = (units ?? {}) as { key?: string; typed?: readonly string[] }
    return typed && Array.isArray(value) ? value.map((row: Fields) => typedOf(row, [key, ...typed])) : value
  }
  const groups = joined.map((names) => {
    const [stood, held, found] = [before, mine, now].map((record) =>
      names.map((name) => told(record[name], own[name])),
    )
    const merged = mergeWhole({ before: stood, mine: held, now: found }, `${path}/${names[0]}`, clash)
    return names.map((name) => [name, (merged === held ? mine : now)[name]])
  })
  const inGroup = new Map(groups.flat() as [name: string, value: unknown][])
  const fields = Object.keys({ ...now, ...mine }).map((name) => {
    if (inGroup.has(name)) return [name, inGroup.get(name)]
    const part = { before: before[name], mine: mine[name], now: now[name] }
    return [name, mergePart(part, (own[name] ?? 'whole') as AnyUnits, `${path}/${name}`, clash)]
  })
  return Object.fromEntries(fields)
}

/**
 * What the server holds by now, with what the user has changed. Where both have changed the same unit, his change counts,
 * and `clash` is told which.
 */
export const merge = <T>(sides: Sides<T>, units: Units<T>, clash: Clash = () => {}): T =>
  copyOf(mergePart(sides, units as AnyUnits, '', clash)) as T

/** A part of a record that others change too, with its units. */
export interface Kept {
  part: { value: unknown }
  merge: (sides: Sides, clash: Clash) => unknown
  says?: (theirs: never, unit: string) => string | undefined
}

/**
 * `kept(info, { contacts: { key: 'id' }, pictures: 'each' })`. `says` tells what a colleague has made of a unit, as the form shows
 * it; without it only texts are told.
 */
export const kept = <T>(part: { value: T }, units: Units<T>, says?: Kept['says']): Kept => ({
  part,
  says,
  merge: (sides, clash) => merge(sides as Sides<T>, units, clash),
})
