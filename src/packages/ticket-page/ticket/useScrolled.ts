import { ref } from 'vue'
import { onPageScroll, useView } from '@/platform/page-hooks'

/** How far the page is scrolled, and the way back up. */
export function useScrolled() {
  const view = useView()
  const scrollTop = ref(0)
  onPageScroll(position => {
    scrollTop.value = position.scrollTop
  })
  const toTop = () => view.scroller?.scrollTo({ top: 0, behavior: 'smooth' })
  return { scrollTop, toTop }
}
