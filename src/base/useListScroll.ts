import { onMounted, type Ref, ref } from 'vue'
import { onPageScroll, useView } from '@/platform/page-hooks'

/** Where a list stands below the bars that stay at the top of what scrolls. */
export function useListScroll(list: Readonly<Ref<HTMLElement | null>>, stickyDistance: () => number) {
  const view = useView()
  /** How much of the list has gone under the bars, in px. */
  const offset = ref(0)

  function measure() {
    const box = list.value?.getClientRects()[0]
    if (!box) return
    const top = view.scroller?.getBoundingClientRect().top ?? 0
    offset.value = stickyDistance() - (box.top - top)
  }
  onMounted(measure)
  onPageScroll(measure)

  function scrollTo(position: number) {
    measure()
    if (view.scroller) view.scroller.scrollTop += position - offset.value
    measure()
  }

  return { offset, scrollTo }
}
