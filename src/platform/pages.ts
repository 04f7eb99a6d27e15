import { type Component, computed, markRaw, nextTick, type Ref, ref, type ShallowRef, shallowRef } from 'vue'
import { ENTRY_PAGE, type PageWindow, pageWindow } from '@/config/page-table'
import { createEventBus, type EventBus } from './event-bus'
import { addressUrl, connectHistory, type HistoryLayer, replaceLayerUrl } from './history'

// The page stack: pages open by path, the same page as often as asked, each with its own state.

export type PageQuery = Record<string, string>
export type ChannelEvents = Record<string, unknown>

export interface PageHooks {
  load: (query: PageQuery) => void
  show: () => void
  hide: () => void
  unload: () => void
  reachBottom: () => void
  pullDownRefresh: () => void
  pageScroll: (position: { scrollTop: number }) => void
}

export interface OpenPage {
  id: number
  /** Path and query as they were opened. */
  url: string
  path: string
  query: PageQuery
  window: PageWindow
  component: ShallowRef<Component | null>
  failed: ShallowRef<boolean>
  title: ShallowRef<string>
  refreshing: ShallowRef<boolean>
  hooks: { [K in keyof PageHooks]: Set<PageHooks[K]> }
  /** Speaks with the page that opened this one. */
  channel: EventBus<ChannelEvents>
  ready: boolean
  shown: boolean
  /** Where its sheets and dialogs stand: beside what scrolls. */
  root: ShallowRef<HTMLElement | null>
  scroller: HTMLElement | null
  /** Open sheets that keep the page below them from taps and focus. */
  modals: Ref<number>
}

interface Overlay {
  id: number
  page: OpenPage
  close: () => void
  /** What had the focus before, and gets it back. */
  opener: Element | null
}

const loaders = import.meta.glob<Component>(['/src/packages/**/*.vue', '!**/components/**'], {
  import: 'default',
})
// The widgets' gallery is for those who build the app: no release has it.
const gallery = import.meta.env.DEV
  ? import.meta.glob<Component>('/src/gallery/*.vue', { import: 'default' })
  : {}
const loaded = new Map<string, Component>()

const stack = shallowRef<OpenPage[]>([])
const overlays: Overlay[] = []
let lastId = 0
let syncHistory: () => void = () => {}

export const openPages = computed(() => stack.value)
export const getCurrentPages = (): readonly OpenPage[] => stack.value
export const currentPage = (): OpenPage | undefined => stack.value[stack.value.length - 1]

/** Values stay exactly as written; a page that expects an encoded value decodes it, once. */
export function parseUrl(url: string): { path: string; query: PageQuery } {
  const address = url.replace(/^\/+/, '')
  const start = address.indexOf('?')
  if (start === -1) return { path: address, query: {} }
  const query: PageQuery = {}
  for (const pair of address.slice(start + 1).split('&')) {
    const equals = pair.indexOf('=')
    const name = equals === -1 ? pair : pair.slice(0, equals)
    if (name && name !== '__proto__') query[name] = equals === -1 ? '' : pair.slice(equals + 1)
  }
  return { path: address.slice(0, start), query }
}

const loaderOf = (path: string) => loaders[`/src/packages/${path}.vue`] ?? gallery[`/src/${path}.vue`]

function createPage(url: string): OpenPage {
  const { path, query } = parseUrl(url)
  const window = pageWindow(path)
  if (!window || !loaderOf(path)) throw new Error(`page "${path}" is not found`)
  const page: OpenPage = {
    id: ++lastId,
    url: url.replace(/^\/+/, ''),
    path,
    query,
    window,
    component: shallowRef(loaded.get(path) ?? null),
    failed: shallowRef(false),
    title: shallowRef(window.title ?? ''),
    refreshing: shallowRef(false),
    hooks: {
      load: new Set(),
      show: new Set(),
      hide: new Set(),
      unload: new Set(),
      reachBottom: new Set(),
      pullDownRefresh: new Set(),
      pageScroll: new Set(),
    },
    channel: createEventBus<ChannelEvents>(),
    ready: false,
    shown: false,
    root: shallowRef(null),
    scroller: null,
    modals: ref(0),
  }
  if (!page.component.value) loadPage(page)
  return markRaw(page)
}

async function importPage(path: string): Promise<Component> {
  const known = loaded.get(path)
  if (known) return known
  const component = await loaderOf(path)?.()
  if (!component) throw new Error(`page "${path}" is not found`)
  loaded.set(path, markRaw(component))
  return component
}

/** Fetches the page's code; without a connection the page offers to try again. */
export async function loadPage(page: OpenPage) {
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

/** Fetches the pages of some packages ahead, one after another, so that a later tap opens them at once. */
export async function preloadPackages(packages: string[]) {
  for (const file of Object.keys(loaders)) {
    const path = file.slice('/src/packages/'.length, -'.vue'.length)
    if (!packages.some(name => path.startsWith(`${name}/`)) || !pageWindow(path)) continue
    await importPage(path).catch(error => console.warn('[page]预加载失败', path, error))
  }
}

export function callHooks<K extends keyof PageHooks>(
  page: OpenPage,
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

/** Shows the top page and hides the one it covers, each once. */
export function settlePages() {
  const top = document.visibilityState === 'hidden' ? undefined : currentPage()
  for (const page of stack.value) {
    if (page === top || !page.shown) continue
    page.shown = false
    callHooks(page, 'hide')
  }
  if (!top?.ready || top.shown) return
  top.shown = true
  callHooks(top, 'show')
}

function setStack(pages: OpenPage[]) {
  const removed = stack.value.filter(page => !pages.includes(page))
  stack.value = pages
  for (const page of removed) callHooks(page, 'unload')
  for (const overlay of overlays.filter(({ page }) => removed.includes(page))) dropOverlay(overlay)
  settlePages()
  syncHistory()
}

/** Opens a page on top; resolves with the channel to it. */
export async function navigateTo(url: string): Promise<EventBus<ChannelEvents>> {
  const page = createPage(url)
  setStack([...stack.value, page])
  return page.channel
}

export async function redirectTo(url: string) {
  const page = createPage(url)
  setStack([...stack.value.slice(0, -1), page])
}

export async function reLaunch(url: string) {
  setStack([createPage(url)])
}

/** Gives an open page another address without loading it anew: what must not be seen or shared leaves it. */
export function replaceAddress(page: OpenPage, url: string) {
  page.url = url.replace(/^\/+/, '')
  replaceLayerUrl(page)
}

/** Goes back; the first page always stays. */
export function navigateBack(delta = 1) {
  setStack(stack.value.slice(0, Math.max(1, stack.value.length - Math.max(1, delta))))
}

function dropOverlay(overlay: Overlay) {
  const index = overlays.indexOf(overlay)
  if (index === -1) return
  overlays.splice(index, 1)
  overlay.page.modals.value--
  returnFocus(overlay)
}

async function returnFocus({ opener }: Overlay) {
  await nextTick()
  // A text field would bring its keyboard along.
  if (opener instanceof HTMLButtonElement) opener.focus({ preventScroll: true })
}

/**
 * A sheet or dialog on a page, the current one unless told otherwise: the back key closes it before it
 * leaves the page, and the page below takes neither taps nor focus. Returns the sign-off for a sheet
 * that closes by itself.
 */
export function registerOverlay(close: () => void, page = currentPage()): () => void {
  if (!page) return () => {}
  const overlay: Overlay = { id: ++lastId, page, close, opener: document.activeElement }
  overlays.push(overlay)
  page.modals.value++
  syncHistory()
  return () => {
    dropOverlay(overlay)
    syncHistory()
  }
}

const topOverlay = () => overlays.findLast(({ page }) => page === currentPage())

function closeOverlay(overlay: Overlay) {
  dropOverlay(overlay)
  overlay.close()
}

/** The phone's back key: a sheet first, then the page; false on the last page. */
export function handleBackKey(): boolean {
  const overlay = topOverlay()
  if (overlay) {
    closeOverlay(overlay)
    syncHistory()
    return true
  }
  if (currentPage()?.path === ENTRY_PAGE) return false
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
  if (stack.value.some(({ id }) => left.has(id))) setStack(stack.value.filter(({ id }) => !left.has(id)))
}

function openAddress(url: string) {
  reLaunch(url || ENTRY_PAGE).catch(error => {
    console.error('[page]打开地址失败', error)
    if (!stack.value.length) reLaunch(ENTRY_PAGE)
  })
}

const openOnTop = (url: string) => navigateTo(url).catch(error => console.error('[page]打开地址失败', error))

/** Opens the page that the address names, or the entry page. */
export function startPages() {
  syncHistory = connectHistory({ layers, backTo, forward: url => void openOnTop(url), open: openAddress })
  document.addEventListener('visibilitychange', settlePages)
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
