import { ref, useTemplateRef } from 'vue'
import { useView } from '@/platform/page-hooks'

/** The tabs of a store page: each content is made when it is first chosen. `ref="head"` is what stands above them. */
export function useStoreTabs() {
  const view = useView()
  const currentNavIndex = ref(0)
  const made = ref(new Set([0]))
  const head = useTemplateRef<HTMLElement>('head')

  /** How far the page scrolls until the tabs stand under the navigation bar. */
  const headDistance = () => head.value?.offsetHeight ?? 0
  function showTop() {
    if (view.scroller && view.scroller.scrollTop > headDistance()) view.scroller.scrollTop = headDistance()
  }
  function handleNavChangeEvent(index: number) {
    made.value.add(index)
    showTop()
  }

  return { currentNavIndex, made, headDistance, showTop, handleNavChangeEvent }
}
