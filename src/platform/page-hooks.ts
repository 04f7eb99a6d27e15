import { type InjectionKey, inject, onBeforeMount, onUnmounted } from 'vue'
import type { OpenPage, PageHooks, PageQuery } from './pages'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** The page that a component stands on. */
export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage outside of a page')
  return page
}

export const usePageQuery = (): PageQuery => usePage().query

function useHook<K extends keyof PageHooks>(name: K, hook: PageHooks[K]) {
  const hooks = usePage().hooks[name]
  hooks.add(hook)
  if (name !== 'unload') onUnmounted(() => hooks.delete(hook))
}

/** Runs once, when the whole setup has run and before the page is drawn. */
export function onLoad(hook: PageHooks['load']) {
  const { query } = usePage()
  onBeforeMount(() => hook(query))
}
/** Runs after the load and on every return to the page. */
export const onShow = (hook: PageHooks['show']) => useHook('show', hook)
export const onHide = (hook: PageHooks['hide']) => useHook('hide', hook)
export const onUnload = (hook: PageHooks['unload']) => useHook('unload', hook)
export const onReachBottom = (hook: PageHooks['reachBottom']) => useHook('reachBottom', hook)
export const onPullDownRefresh = (hook: PageHooks['pullDownRefresh']) => useHook('pullDownRefresh', hook)
export const onPageScroll = (hook: PageHooks['pageScroll']) => useHook('pageScroll', hook)
/** Speaks with the page that opened this one. */
export const useEventChannel = () => usePage().channel
