/**
 * The page stack. Every screen is a page addressed by a route; covered pages stay alive beneath the top one.
 *
 * The browser's history follows the stack entry by entry, so that its back button, the phone's back key and a
 * call of `back()` all take the same way.
 */
import { computed, markRaw, nextTick, shallowReactive, type Component } from 'vue'

export type Query = Readonly<Partial<Record<string, string>>>

export interface Route {
  path: string
  /** Whether the page receives the pull-down gesture. */
  pullDown?: boolean
  darkStatusText?: boolean
  /** Whether the page may be dragged past its edges. */
  bounce?: boolean
  load: () => Promise<{ default: Component }>
}

export type PageEvent = 'show' | 'hide' | 'unload' | 'pullDownRefresh' | 'reachBottom'

type Handler = () => unknown

/** What a page offers to others through `defineExpose`. */
type Offers = Record<string, unknown>

export interface Page {
  readonly id: number
  readonly route: Route
  readonly query: Query
  readonly component: Component
  readonly handlers: Record<PageEvent, Set<Handler>>
  offers: Offers | null
  refreshing: boolean
  /** Tells the opener that the page stands. */
  ready: () => void
}

interface HistoryEntry {
  page: number
  depth: number
}

export class NoSuchPage extends Error {
  constructor(path: string) {
    super(`找不到页面：${path}`)
    this.name = 'NoSuchPage'
  }
}

let routes = new Map<string, Route>()
let nextId = 1
const pages = shallowReactive<Page[]>([])
/** Pages closed while others stood on them: their history entries are stepped over. */
const closedBeneath = new Set<number>()
/** Pages replaced while covered: a history entry cannot be rewritten from above, so it leads to the successor. */
const successors = new Map<number, number>()
const overlays: { close: () => void; page?: Page }[] = []
let onArrival: (() => void) | null = null

export const openPages: readonly Page[] = pages
export const topPage = computed(() => pages[pages.length - 1])

/** Resolves a path against the folder of the page it is opened from. */
export function resolvePath(path: string, from = '/'): string {
  return path.startsWith('/') ? path : new URL(path, `http://app${from}`).pathname
}

export function parseQuery(text: string): Query {
  const query: Record<string, string> = {}
  for (const pair of text.split('&').filter(Boolean)) {
    const [key = '', ...rest] = pair.split('=')
    query[decode(key)] = decode(rest.join('='))
  }
  return query
}

/** A launcher may hand over a value that was never encoded, such as "50%". */
function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export type Params = Record<string, string | number | undefined | null>

/** The address of a page with its query, values encoded; absent values are left out. */
export function pageUrl(path: string, params: Params = {}): string {
  const pairs = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}

async function makePage(url: string, from?: Page): Promise<{ page: Page; stands: Promise<void> }> {
  const [path = '', ...rest] = url.split('?')
  const route = routes.get(resolvePath(path, from?.route.path))
  if (!route) throw new NoSuchPage(path)
  const module = await route.load()
  let ready = () => {}
  const stands = new Promise<void>((resolve) => (ready = resolve))
  const page = shallowReactive<Page>({
    id: nextId++,
    route,
    query: parseQuery(rest.join('?')),
    component: markRaw(module.default),
    handlers: {
      show: new Set(),
      hide: new Set(),
      unload: new Set(),
      pullDownRefresh: new Set(),
      reachBottom: new Set(),
    },
    offers: null,
    refreshing: false,
    ready,
  })
  return { page, stands }
}

/** Tells a page what happened; resolves when its handlers are done. */
export function tell(page: Page | undefined, event: PageEvent): Promise<unknown> {
  return Promise.all([...(page?.handlers[event] ?? [])].map((handler) => handler()))
}

function address(page: Page): string {
  return `#${pageUrl(page.route.path, page.query)}`
}

function historyEntry(): HistoryEntry | null {
  return (history.state as HistoryEntry | null)?.page ? (history.state as HistoryEntry) : null
}

function close(closed: Page[]): void {
  for (const page of closed) void tell(page, 'unload')
}

/** Goes through the history and waits until the browser has arrived. */
function travel(steps: number): Promise<void> {
  return new Promise((resolve) => {
    onArrival = resolve
    history.go(steps)
  })
}

/**
 * Opens a page on top of `from`. Gives what the new page offers, or nothing when `from` is no longer on top by
 * the time the page could open: the user has moved on, and a second tap opens no second copy.
 */
export async function openPage(url: string, from = topPage.value): Promise<Offers | null> {
  const { page, stands } = await makePage(url, from)
  if (from !== topPage.value) return null
  void tell(from, 'hide')
  history.pushState({ page: page.id, depth: (historyEntry()?.depth ?? 0) + 1 }, '', address(page))
  pages.push(page)
  await stands
  return page.offers
}

/** Puts a new page in the place of `from`, wherever that stands in the stack. */
export async function replacePage(url: string, from = topPage.value): Promise<void> {
  const { page, stands } = await makePage(url, from)
  const place = from ? pages.indexOf(from) : -1
  if (!from || place < 0) return
  if (from === topPage.value) {
    history.replaceState({ page: page.id, depth: historyEntry()?.depth ?? 0 }, '', address(page))
  } else {
    successors.set(from.id, page.id)
  }
  close(pages.splice(place, 1, page))
  await stands
}

/** The page that stands where a replaced one stood. */
function successorOf(id: number): number {
  const successor = successors.get(id)
  return successor === undefined ? id : successorOf(successor)
}

/** Closes every page and opens one. */
export async function restartAt(url: string): Promise<void> {
  const { page, stands } = await makePage(url)
  const depth = historyEntry()?.depth ?? 0
  closedBeneath.clear()
  successors.clear()
  close(pages.splice(0, pages.length, page))
  if (depth > 0) await travel(-depth)
  history.replaceState({ page: page.id, depth: 0 }, '', address(page))
  await stands
}

/** Closes `from`; resolves when the page beneath it is on top. */
export async function closePage(from = topPage.value): Promise<void> {
  const place = from ? pages.indexOf(from) : -1
  if (!from || place < 0) return
  if (from !== topPage.value) {
    closedBeneath.add(from.id)
    close(pages.splice(place, 1))
  } else if (place === 0) {
    await replacePage(entryPath)
  } else {
    await travel(-1)
    await nextTick()
  }
}

export function pageBeneath(page: Page): Page | undefined {
  return pages[pages.indexOf(page) - 1]
}

/**
 * While something lies over the page, going back closes that first. Gives a function that ends this. What belongs to
 * `page` goes out of sight with it, and waits while another page stands on top.
 */
export function coverPage(close: () => void, page?: Page): () => void {
  const overlay = { close, page }
  overlays.push(overlay)
  return () => {
    const place = overlays.indexOf(overlay)
    if (place >= 0) overlays.splice(place, 1)
  }
}

const topOverlay = () => overlays.filter(({ page }) => !page || page === topPage.value).pop()

/** The phone's back key. Gives false when there is nothing to go back to. */
export function goBackByKey(): boolean {
  const overlay = topOverlay()
  if (overlay) overlay.close()
  else if (pages.length > 1) void closePage()
  else return false
  return true
}

async function arrive(): Promise<void> {
  const arrived = onArrival
  onArrival = null
  const entry = historyEntry()
  const id = entry && successorOf(entry.page)
  const place = pages.findIndex((page) => page.id === id)
  const overlay = topOverlay()

  if (overlay && !arrived && place >= 0 && place < pages.length - 1) {
    overlay.close()
    await travel(pages.length - 1 - place)
  } else if (place >= 0) {
    const closed = pages.splice(place + 1)
    close(closed)
    if (closed.length) {
      if (entry && id !== entry.page) history.replaceState({ ...entry, page: id }, '', address(pages[place]!))
      void tell(topPage.value, 'show')
    }
  } else if (id && closedBeneath.has(id)) {
    history.back()
    onArrival = arrived
    return
  } else if (!arrived) {
    // After a reload the stack is empty but the history is not: the page is made anew from its address.
    await openAddress()
  }
  arrived?.()
}

let entryPath = '/'

/** Opens the page that the address names, or the entry page. */
async function openAddress(): Promise<void> {
  const named = location.hash.slice(1)
  const url = routes.has(named.split('?')[0]!) ? named : entryPath
  const { page, stands } = await makePage(url)
  history.replaceState({ page: page.id, depth: historyEntry()?.depth ?? 0 }, '', address(page))
  close(pages.splice(0, pages.length, page))
  await stands
}

function appShown(): void {
  void tell(topPage.value, document.visibilityState === 'hidden' ? 'hide' : 'show')
}

/** Registers the routes, the entry page first, and opens the first page. */
export async function startPages(table: readonly Route[]): Promise<void> {
  stopPages()
  routes = new Map(table.map((route) => [route.path, route]))
  entryPath = table[0]!.path
  nextId = (historyEntry()?.page ?? 0) + 1
  window.addEventListener('popstate', arrive)
  document.addEventListener('visibilitychange', appShown)
  await openAddress()
}

export function stopPages(): void {
  window.removeEventListener('popstate', arrive)
  document.removeEventListener('visibilitychange', appShown)
  close(pages.splice(0))
  overlays.splice(0)
  closedBeneath.clear()
  successors.clear()
  onArrival = null
}
