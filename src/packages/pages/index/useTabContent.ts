import { type Component, ref, type ShallowRef, shallowRef } from 'vue'
import HomeTab from './components/home/HomeTab.vue'
import type { TabKind } from './tabs'

// components/order/OrderTab.vue is the content of the kind "order", and so on; the home comes with the page.
const loaders = import.meta.glob<Component>(['./components/*/*Tab.vue', '!./components/home/HomeTab.vue'], {
  import: 'default',
})
const loaderOf = (kind: TabKind) =>
  loaders[`./components/${kind}/${kind.charAt(0).toUpperCase()}${kind.slice(1)}Tab.vue`]

/** Brings the code of tabs that may be chosen next. */
export async function preloadTabs(kinds: readonly (TabKind | null)[]) {
  for (const kind of kinds) {
    const loading = kind && loaderOf(kind)?.()
    if (loading) await loading.catch(error => console.warn('[index]预加载失败', kind, error))
  }
}

/** The code of a tab's content; a tab that has none yet says so. */
export function useTabContent(kind: TabKind | null) {
  const component: ShallowRef<Component | null> = shallowRef(kind === 'home' ? HomeTab : null)
  const state = ref<'ready' | 'loading' | 'failed' | 'missing'>(component.value ? 'ready' : 'missing')

  async function load() {
    const loader = kind && loaderOf(kind)
    if (!loader || component.value) return
    state.value = 'loading'
    try {
      component.value = await loader()
      state.value = 'ready'
    } catch (error) {
      console.error('[index]加载页面失败', kind, error)
      state.value = 'failed'
    }
  }
  load()

  return { component, state, load }
}
