import { type MaybeRefOrGetter, ref, toValue } from 'vue'
import { onPageScroll } from '@/platform/page-hooks'

/** Whether the page is scrolled beyond a distance (px): then a clear bar over a picture gets its colour. */
export function useScrolledPast(distance: MaybeRefOrGetter<number> = 40) {
  const isPast = ref(false)
  onPageScroll(({ scrollTop }) => {
    isPast.value = scrollTop > toValue(distance)
  })
  return isPast
}
