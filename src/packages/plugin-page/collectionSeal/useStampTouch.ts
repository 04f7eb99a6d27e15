import { onScopeDispose } from 'vue'
import { isStamp, measureStamp } from './stamp-shape'

/** The contacts of one stamp don't land at once: how long (ms) the last one may take. */
const LANDING = 100

/** Hears of every stamp that is pressed onto an element; fingers tap and scroll there as usual. */
export function useStampTouch(stamped: (sum: number) => void) {
  let timer = 0

  function onTouchstart(event: TouchEvent) {
    if (event.touches.length < 3) return
    event.preventDefault()
    clearTimeout(timer)
    if (!isStamp(event.touches)) return
    const sum = measureStamp([...event.touches])
    timer = window.setTimeout(() => stamped(sum), LANDING)
  }
  onScopeDispose(() => clearTimeout(timer))

  return onTouchstart
}
