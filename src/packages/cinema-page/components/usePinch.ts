/*
 * Turns touch events into a CSS transform. A touch start records the finger spread and, when
 * already zoomed, the first finger's position; each move works from these, and the end clears
 * them. Start therefore has to come before move.
 */
import { computed, ref } from 'vue'

const MOST = 2

/** Two fingers zoom, one moves what is zoomed. The page neither scrolls nor goes back meanwhile. */
export function usePinch() {
  const scale = ref(1)
  const left = ref(0)
  const top = ref(0)
  const isZoomed = computed(() => scale.value > 1)

  // Zero means that no pinch is under way.
  let spread = 0
  let finger: { x: number; y: number } | undefined
  const distance = ([a, b]: TouchList) =>
    a && b ? Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY) : 0
  const firstOf = ([touch]: TouchList) => touch && { x: touch.clientX, y: touch.clientY }

  function start(event: TouchEvent) {
    if (event.touches.length === 2) spread = distance(event.touches)
    if (isZoomed.value) finger = firstOf(event.touches)
    // The swipe from the edge listens further out.
    if (isZoomed.value || spread) event.stopPropagation()
  }

  function move(event: TouchEvent) {
    if (!spread && !finger) return
    if (event.cancelable) event.preventDefault()
    if (spread && event.touches.length === 2) {
      // Fingers that start 100 px apart give 1.5 at 150 px, and stay at 2 from 200 px on.
      scale.value = Math.min(MOST, Math.max(1, distance(event.touches) / spread))
      if (!isZoomed.value) {
        // Back at normal size, the offset must go too, or the content would stay displaced with no
        // way to drag it back.
        finger = undefined
        left.value = 0
        top.value = 0
      }
    }
    const now = firstOf(event.touches)
    if (!finger || !now) return
    left.value += now.x - finger.x
    top.value += now.y - finger.y
    // Offsets add up from one move to the next, so the last position has to be replaced each time.
    finger = now
  }

  function end() {
    spread = 0
    finger = undefined
  }

  const style = computed(() => ({
    transform: `translate(${left.value}px, ${top.value}px) scale(${scale.value})`,
  }))
  return { style, isZoomed, start, move, end }
}
