import { type Ref, watch } from 'vue'
import { useView } from '@/platform/page-hooks'

/** How far (px) below the screen the next goods are fetched. */
const AHEAD = 700

/** Reports that an element is near the screen, again each time `isWaiting` comes back. */
export function useReach(
  target: Readonly<Ref<HTMLElement | null>>,
  isWaiting: Ref<boolean>,
  report: () => void,
) {
  const view = useView()
  watch(
    [target, isWaiting],
    ([element, waits], _, onCleanup) => {
      if (!element || !waits) return
      const observer = new IntersectionObserver(
        ([entry]) => {
          if (entry?.isIntersecting) report()
        },
        { root: view.scroller, rootMargin: `-100px 0px ${AHEAD}px` },
      )
      observer.observe(element)
      onCleanup(() => observer.disconnect())
    },
    { flush: 'post', immediate: true },
  )
}
