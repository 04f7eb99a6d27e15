import { type Component, ref, type ShallowRef, shallowRef } from 'vue'
import { contentAtHand, contentLoader } from './tab-contents'
import type { TabKind } from './tabs'

/** The code of a tab's content; a tab that has none yet says so. */
export function useTabContent(kind: TabKind | null) {
  const component: ShallowRef<Component | null> = shallowRef(contentAtHand(kind))
  const state = ref<'ready' | 'loading' | 'failed' | 'missing'>(component.value ? 'ready' : 'missing')

  async function load() {
    const loader = contentLoader(kind)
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
