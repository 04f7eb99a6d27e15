import { shallowRef } from 'vue'

/** How long (ms) a second tap may follow the first, which was meant for what stood there before */
const SECOND_TAP = 600

/** Off the screen until the first one */
let lastTap = { x: -100, y: -100 }
/** Where a tap presses nothing, in the app's own pixels */
export const shieldedPlace = shallowRef<typeof lastTap>()
let timer: ReturnType<typeof setTimeout> | undefined

export function followTaps() {
  const handleTap = ({ clientX, clientY }: PointerEvent) => {
    lastTap = { x: clientX - document.body.offsetLeft, y: clientY }
  }
  document.addEventListener('pointerdown', handleTap, { capture: true })
}

/** What comes up, or into sight because something goes, takes taps at once, only not where the last one came down. */
export function shieldLastTap() {
  clearTimeout(timer)
  shieldedPlace.value = lastTap
  // A slow phone shows it later.
  requestAnimationFrame(() => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      shieldedPlace.value = undefined
    }, SECOND_TAP)
  })
}
