import { ref } from 'vue'
import { onPageScroll } from '@/platform/page-hooks'

/** Whether the page is scrolled beyond a distance (px): then a clear bar over a picture gets its colour. */
export function useScrolledPast(distance = 40) {
  const isPast = ref(false)
  onPageScroll(({ scrollTop }) => {
    isPast.value = scrollTop > distance
  })
  return isPast
}
