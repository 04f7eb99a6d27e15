import { type InjectionKey, inject, onBeforeMount, onUnmounted } from 'vue'
import {
  type BackHook,
  closePage,
  type OpenPage,
  type PageHooks,
  type PageQuery,
  replaceAddress,
} from './pages'

// Named, so that both sides still meet after a part of the app was reloaded in development.
export const pageKey: InjectionKey<OpenPage> = Symbol.for('velnora-page')

/** The page that a component stands on. */
export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage outside of a page')
  return page
}

/** What scrolls and hears of it: the page itself, or one of several contents that a page keeps side by side. */
export type PageView = Pick<OpenPage, 'hooks' | 'scroller' | 'refreshing' | 'path'>
export const viewKey: InjectionKey<PageView> = Symbol.for('velnora-view')
export const useView = (): PageView => inject(viewKey, undefined) ?? usePage()

export const usePageQuery = (): PageQuery => usePage().query

function useHook<K extends keyof PageHooks>(name: K, hook: PageHooks[K]) {
  const hooks = (name === 'unload' ? usePage() : useView()).hooks[name]
  hooks.add(hook)
  if (name !== 'unload') onUnmounted(() => hooks.delete(hook))
}

/** Runs once, when the whole setup has run and before the page is drawn. */
export function onLoad(hook: (query: PageQuery) => void) {
  const { query } = usePage()
  onBeforeMount(() => hook(query))
}
/** Runs after the load and on every return to the page; the hook hears which of them it is. */
export const onShow = (hook: PageHooks['show']) => useHook('show', hook)
export const onHide = (hook: PageHooks['hide']) => useHook('hide', hook)
export const onUnload = (hook: PageHooks['unload']) => useHook('unload', hook)
export const onReconnect = (hook: PageHooks['reconnect']) => useHook('reconnect', hook)
export const onPullDownRefresh = (hook: PageHooks['pullDownRefresh']) => useHook('pullDownRefresh', hook)
export const onPageScroll = (hook: PageHooks['pageScroll']) => useHook('pageScroll', hook)

/** Takes over every way back (bar, key, swipe, browser): only true lets the page go. */
export function onBackPress(hook: BackHook) {
  const { backHooks } = usePage()
  backHooks.add(hook)
  onUnmounted(() => backHooks.delete(hook))
}

/** Reads a query value that counts once, such as a payment to resume: a reload doesn't bring it again. */
export function takeQuery(name: string): string | undefined {
  const page = usePage()
  const value = page.query[name]
  if (value === undefined) return
  delete page.query[name]
  const [path = '', pairs = ''] = page.url.split(/\?(.*)/s)
  const rest = pairs.split('&').filter(pair => pair.split('=')[0] !== name)
  replaceAddress(page, rest.length ? `${path}?${rest.join('&')}` : path)
  return value
}

/** Answers the page that opened this one by `openForResult`, and closes this one; only the first answer counts. */
export function useResult<T>(event = 'result') {
  const page = usePage()
  let isDone = false
  return (value: T) => {
    if (isDone) return
    isDone = true
    page.channel.emit(event, value)
    closePage(page)
  }
}
