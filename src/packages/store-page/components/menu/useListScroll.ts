import { onMounted, type Ref, ref } from 'vue'
import { onPageScroll, usePage } from '@/platform/page-hooks'

/** Where a list stands below the bars that stay at the top of the page. */
export function useListScroll(list: Readonly<Ref<HTMLElement | null>>, stickyDistance: () => number) {
  const page = usePage()
  /** How much of the list has gone under the bars, in px. */
  const offset = ref(0)

  function measure() {
    const box = list.value?.getClientRects()[0]
    if (!box) return
    const top = page.scroller?.getBoundingClientRect().top ?? 0
    offset.value = stickyDistance() - (box.top - top)
  }
  onMounted(measure)
  onPageScroll(measure)

  function scrollTo(position: number) {
    measure()
    if (page.scroller) page.scroller.scrollTop += position - offset.value
    measure()
  }

  return { offset, scrollTo }
}
