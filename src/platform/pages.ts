import { type Component, computed, markRaw, nextTick, type Ref, ref, type ShallowRef, shallowRef } from 'vue'
import { ENTRY_PAGE, type PageWindow, pageWindow } from '@/config/page-table'
import { createEventBus, type EventBus } from './event-bus'
import { addressUrl, connectHistory, type HistoryLayer, replaceLayerUrl } from './history'
import { followTaps, shieldDoubleTap, shieldLastTap } from './second-tap'

// The page stack: pages open by path, the same page as often as asked, each with its own state.

export type PageQuery = Partial<Record<string, string>>
type ChannelEvents = Record<string, unknown>

/**
 * How a page came up: opened, returned to from another page, or back with the app from the background. After a
 * long time away that is a return, too: what the page shows has grown old.
 */
export type ShowReason = 'open' | 'return' | 'resume'
/** Asked when the user goes back: true lets the page go. */
export type BackHook = () => boolean | Promise<boolean>

export interface PageHooks {
  show: (reason: ShowReason) => void
  hide: () => void
  unload: () => void
  /** The server can be reached again after it left something of the page unanswered. */
  reconnect: () => void
  pullDownRefresh: () => void
  pageScroll: (position: { scrollTop: number }) => void
}

/** Asked in a dialog on the page. */
export interface Question {
  title: string
  content: string
  showCancel: boolean
  cancelText: string
  confirmText: string
  answer: (isConfirmed: boolean) => void
}
export interface Wait {
  title: string
  /** Takes all taps but the one on the back button. */
  mask: boolean
}

export interface OpenPage {
  id: number
  /** Path and query as they were opened. */
  url: string
  path: string
  query: PageQuery
  /**
   * Its address was typed, linked, scanned, loaded anew or written by a merchant. Anybody can write one, so its query proves nothing;
   * a page that this run of the app has opened can rely on it.
   */
  isFromOutside: boolean
  window: PageWindow
  component: ShallowRef<Component | null>
  failed: ShallowRef<boolean>
  title: ShallowRef<string>
  refreshing: ShallowRef<boolean>
  hooks: { [K in keyof PageHooks]: Set<PageHooks[K]> }
  backHooks: Set<BackHook>
  /** A back hook has not answered yet. */
  isAsking: boolean
  /** Speaks with the page that opened this one. */
  channel: EventBus<ChannelEvents>
  /** The server left a call of the page unanswered. */
  missesAnswer: boolean
  ready: boolean
  shown: boolean
  /** It was left: nothing can be asked or shown on it any more. */
  isGone: boolean
  openedAt: number
  nextShow: ShowReason
  /** Where its sheets and dialogs stand: beside what scrolls. */
  root: ShallowRef<HTMLElement | null>
  scroller: HTMLElement | null
  /** Open sheets that keep the page below them from taps and focus. */
  modals: Ref<number>
  /** One is asked after the other. A page that goes takes them and its waits along. */
  questions: ShallowRef<Question[]>
  waits: ShallowRef<Wait[]>
}

interface Overlay {
  id: number
  page: OpenPage
  close: () => void
  /** What had the focus before, and gets it back. */
  opener: Element | null
  /** Stands in the page itself, which goes on taking taps. */
  isInPage: boolean
}

const loaded = new Map<string, Component>()

const stack = shallowRef<OpenPage[]>([])
const overlays: Overlay[] = []
let lastId = 0
/** When a page was last hidden */
let hiddenAt = 0
let syncHistory: () => void = () => {}

export const openPages = computed(() => stack.value)
export const getCurrentPages = (): readonly OpenPage[] => stack.value
export const currentPage = (): OpenPage | undefined => stack.value[stack.value.length - 1]

const decodeSafely = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}

/**
 * A value is encoded once; what is no encoding is taken as it stands. Of a typed one the browser encodes all
 * but a "%", as in "50%优惠".
 */
const decodeText = (text: string) =>
  decodeSafely(text) ?? decodeSafely(text.replace(/%(?![\da-f]{2})/gi, '%25')) ?? text

export function parseUrl(url: string): { path: string; query: PageQuery } {
  const address = url.replace(/^\/+/, '')
  const start = address.indexOf('?')
  if (start === -1) return { path: address, query: {} }
  const query: PageQuery = {}
  for (const pair of address.slice(start + 1).split('&')) {
    const equals = pair.indexOf('=')
    const name = equals === -1 ? pair : pair.slice(0, equals)
    if (name && name !== '__proto__') query[name] = equals === -1 ? '' : decodeText(pair.slice(equals + 1))
  }
  return { path: address.slice(0, start), query }
}

export const createHooks = (): OpenPage['hooks'] => ({
  show: new Set(),
  hide: new Set(),
  unload: new Set(),
  reconnect: new Set(),
  pullDownRefresh: new Set(),
  pageScroll: new Set(),
})

function createPage(url: string, isFromOutside = false): OpenPage {
  const { path, query } = parseUrl(url)
  const window = pageWindow(path)
  if (!window) throw new Error(`page "${path}" is not found`)
  const page: OpenPage = {
    id: ++lastId,
    url: url.replace(/^\/+/, ''),
    path,
    query,
    isFromOutside,
    window,
    component: shallowRef(loaded.get(path) ?? null),
    failed: shallowRef(false),
    title: shallowRef(window.title ?? ''),
    refreshing: shallowRef(false),
    hooks: createHooks(),
    backHooks: new Set(),
    isAsking: false,
    channel: createEventBus<ChannelEvents>(),
    missesAnswer: false,
    ready: false,
    shown: false,
    isGone: false,
    openedAt: performance.now(),
    nextShow: 'open',
    root: shallowRef(null),
    scroller: null,
    modals: ref(0),
    questions: shallowRef([]),
    waits: shallowRef([]),
  }
  if (!page.component.value) loadPage(page)
  return markRaw(page)
}

async function importPage(path: string): Promise<Component> {
  const known = loaded.get(path)
  if (known) return known
  const { pageFile } = await import('./page-files')
  const component = await pageFile(path)?.()
  if (!component) throw new Error(`page "${path}" is not found`)
  loaded.set(path, markRaw(component))
  return component
}

/** Fetches the page's code; without a connection the page offers to try again. */
async function loadPage(page: OpenPage) {
  page.failed.value = false
  try {
    page.component.value = await importPage(page.path)
  } catch (error) {
    console.error('[page]加载页面失败', page.path, error)
    page.failed.value = true
  }
}

/** When the server answers but has no such file any more, a newer release stands there: the address opens it. */
export async function retryPage(page: OpenPage) {
  await loadPage(page)
  if (!page.failed.value) return
  const isReachable = await fetch(location.pathname, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
  if (isReachable) location.reload()
}

/** Fetches pages ahead, one after another, so that a later tap opens them at once. */
export async function preloadPages(paths: string[]) {
  for (const path of paths) {
    await importPage(path).catch(error => console.warn('[page]预加载失败', path, error))
  }
}

export function callHooks<K extends keyof PageHooks>(
  page: Pick<OpenPage, 'hooks' | 'path'>,
  name: K,
  ...args: Parameters<PageHooks[K]>
) {
  for (const hook of [...page.hooks[name]]) {
    try {
      ;(hook as (...values: Parameters<PageHooks[K]>) => void)(...args)
    } catch (error) {
      console.error(`[page]${page.path} ${name}`, error)
    }
  }
}

/** Whatever the page misses is asked for once more; false when it has everything. */
export function reconnect(page = currentPage()): boolean {
  if (!page?.missesAnswer) return false
  page.missesAnswer = false
  callHooks(page, 'reconnect')
  return true
}

/** Longer (ms) than a look at the camera or a wallet takes */
const LONG_AWAY = 5 * 60_000

/** Shows the top page and hides the one it covers, each once. */
export function settlePages() {
  const top = document.visibilityState === 'hidden' ? undefined : currentPage()
  for (const page of stack.value) {
    if (page !== currentPage() && page.nextShow === 'resume') page.nextShow = 'return'
    if (page === top || !page.shown) continue
    page.shown = false
    hiddenAt = Date.now()
    callHooks(page, 'hide')
  }
  if (!top?.ready || top.shown) return
  top.shown = true
  const isLate = top.nextShow === 'resume' && Date.now() - hiddenAt > LONG_AWAY
  const reason = isLate ? 'return' : top.nextShow
  top.nextShow = 'resume'
  if (reason === 'open') shieldLastTap()
  callHooks(top, 'show', reason)
}

function setStack(pages: OpenPage[]) {
  const removed = stack.value.filter(page => !pages.includes(page))
  stack.value = pages
  for (const page of removed) {
    page.isGone = true
    callHooks(page, 'unload')
    for (const { answer } of page.questions.value) answer(false)
    page.waits.value = []
  }
  for (const overlay of overlays.filter(({ page }) => removed.includes(page))) dropOverlay(overlay)
  settlePages()
  syncHistory()
}

/** The entry page stands alone: from it the back key leaves the app. */
function place(page: OpenPage, below: OpenPage[]) {
  setStack(page.path === ENTRY_PAGE ? [page] : [...below, page])
}

/** Two taps within it (ms) are one tap: the page below may take the second while the new one slides in. */
const DOUBLE_TAP = 400

function hasJustOpened(url: string) {
  const top = currentPage()
  return top?.url === url.replace(/^\/+/, '') && performance.now() - top.openedAt < DOUBLE_TAP
}

/** Opens a page on top; resolves with the channel to it. The second of two quick taps opens nothing. */
export async function navigateTo(
  url: string,
  { isFromOutside = false } = {},
): Promise<EventBus<ChannelEvents>> {
  if (hasJustOpened(url)) return createEventBus<ChannelEvents>()
  const page = createPage(url, isFromOutside)
  place(page, stack.value)
  return page.channel
}

export async function redirectTo(url: string) {
  place(createPage(url), stack.value.slice(0, -1))
}

export async function reLaunch(url: string) {
  place(createPage(url), [])
}

/**
 * Puts another page in the place of one, wherever it stands; what was opened on top of it stays. Nothing
 * happens when the page is gone.
 */
export async function replacePage(page: OpenPage, url: string) {
  const index = stack.value.indexOf(page)
  if (index === -1) return
  const next = createPage(url)
  if (page === currentPage()) return place(next, stack.value.slice(0, -1))
  // The entry page has no page below or above it.
  if (next.path === ENTRY_PAGE) return closePage(page)
  setStack(stack.value.with(index, next))
}

/**
 * Opens a page that the user chooses something on, and resolves with the choice: undefined when the user
 * leaves without one, or when the page that asked is gone. The opened page answers with `useResult`.
 */
export function openForResult<T>(url: string, event = 'result'): Promise<T | undefined> {
  if (hasJustOpened(url)) return Promise.resolve(undefined)
  const opener = currentPage()
  return new Promise(resolve => {
    const page = createPage(url)
    page.channel.once(event, value => {
      // What a page answers with is agreed between the two pages; their addresses carry no types.
      resolve(opener && stack.value.includes(opener) ? (value as T) : undefined)
    })
    page.hooks.unload.add(() => resolve(undefined))
    place(page, stack.value)
  })
}

/** Takes one page away wherever it stands; what was opened on top of it stays. */
export function closePage(page: OpenPage) {
  if (!stack.value.includes(page)) return
  if (page === currentPage()) shieldLastTap()
  if (stack.value.length > 1) setStack(stack.value.filter(other => other !== page))
  else reLaunch(ENTRY_PAGE)
}

/** Gives an open page another address without loading it anew: what must not be seen or shared leaves it. */
export function replaceAddress(page: OpenPage, url: string) {
  page.url = url.replace(/^\/+/, '')
  replaceLayerUrl(page)
}

/** Goes back; the first page always stays. */
export function navigateBack(delta = 1) {
  shieldDoubleTap()
  setStack(stack.value.slice(0, Math.max(1, stack.value.length - Math.max(1, delta))))
}

function dropOverlay(overlay: Overlay) {
  const index = overlays.indexOf(overlay)
  if (index === -1) return
  overlays.splice(index, 1)
  if (!overlay.isInPage) {
    overlay.page.modals.value--
    shieldLastTap()
  }
  returnFocus(overlay)
}

async function returnFocus({ opener }: Overlay) {
  await nextTick()
  // A text field would bring its keyboard along.
  if (opener instanceof HTMLButtonElement) opener.focus({ preventScroll: true })
}

/**
 * A sheet or dialog on a page, the current one unless told otherwise: the back key closes it before it
 * leaves the page, and the page below takes neither taps nor focus, unless what opens is a part of it
 * (`isInPage`). Returns the sign-off for a sheet that closes by itself.
 */
export function registerOverlay(
  close: () => void,
  page = currentPage(),
  { isInPage = false } = {},
): () => void {
  if (!page) return () => {}
  const overlay: Overlay = { id: ++lastId, page, close, opener: document.activeElement, isInPage }
  overlays.push(overlay)
  if (!isInPage) {
    page.modals.value++
    shieldLastTap()
  }
  syncHistory()
  return () => {
    dropOverlay(overlay)
    syncHistory()
  }
}

const topOverlay = () => overlays.filter(({ page }) => page === currentPage()).pop()

function closeOverlay(overlay: Overlay) {
  dropOverlay(overlay)
  overlay.close()
}

/** Whether the page's back hooks let it go; a second press while they ask changes nothing. */
async function mayLeave(page: OpenPage): Promise<boolean> {
  if (page.isAsking) return false
  page.isAsking = true
  try {
    for (const hook of [...page.backHooks].reverse()) if (!(await hook())) return false
  } catch (error) {
    // A fault must not lock the user in.
    console.error(`[page]${page.path} back`, error)
  } finally {
    page.isAsking = false
  }
  return currentPage() === page
}

/** The user goes back, by key, swipe or button: a sheet first, then the page; false on the last page. */
export async function handleBackKey(): Promise<boolean> {
  const overlay = topOverlay()
  if (overlay) {
    closeOverlay(overlay)
    syncHistory()
    return true
  }
  const page = currentPage()
  if (page?.backHooks.size && !(await mayLeave(page))) return true
  if (page?.path === ENTRY_PAGE) return false
  if (stack.value.length > 1) navigateBack()
  else reLaunch(ENTRY_PAGE)
  return true
}

/** Every step of the back key, from the bottom: each page with the sheets on it. */
const layers = (): HistoryLayer[] =>
  stack.value.flatMap(page => [
    { id: page.id, url: page.url },
    ...overlays
      .filter(overlay => overlay.page === page)
      .map(({ id }) => ({ id, url: page.url, overlay: true })),
  ])

function backTo(count: number) {
  const left = new Set(
    layers()
      .slice(count)
      .map(({ id }) => id),
  )
  for (const overlay of overlays.filter(({ id }) => left.has(id)).reverse()) closeOverlay(overlay)
  const top = currentPage()
  if (!top || !left.has(top.id)) return
  const leave = () => setStack(stack.value.filter(({ id }) => !left.has(id)))
  if (!top.backHooks.size) return leave()
  // Until the page lets itself go, the browser gets its entry back.
  mayLeave(top).then(isFree => isFree && leave())
}

function openAddress(url: string, below: OpenPage[] = []) {
  try {
    place(createPage(url || ENTRY_PAGE, true), below)
  } catch (error) {
    console.error('[page]打开地址失败', error)
    if (!stack.value.length) reLaunch(ENTRY_PAGE)
  }
}

/** Opens the page that the address names, or the entry page, whose code is here already. */
export function startPages(entryPage: Component) {
  loaded.set(ENTRY_PAGE, markRaw(entryPage))
  syncHistory = connectHistory({
    layers,
    backTo,
    forward: url => openAddress(url, stack.value),
    open: openAddress,
  })
  followTaps()
  document.addEventListener('visibilitychange', settlePages)
  window.addEventListener('online', () => reconnect())
  const handleEscape = (event: KeyboardEvent) => {
    // A word that is still being typed ends first.
    if (event.key !== 'Escape' || event.isComposing || !topOverlay()) return
    // Before the dialog hears it, which would close by itself and leave the key to the sheet below.
    event.stopPropagation()
    handleBackKey()
  }
  document.addEventListener('keydown', handleEscape, { capture: true })
  openAddress(addressUrl())
}
