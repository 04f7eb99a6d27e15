import { isStamp, measureStamp } from './stamp-shape'

/**
 * Hears of every stamp that is pressed onto an element; fingers tap and scroll there as usual. Of four contacts
 * the last may land later: then the first three are measured too, and the server knows which stamp counts.
 */
export const useStampTouch = (stamped: (sum: number) => void) => (event: TouchEvent) => {
  if (event.touches.length < 3) return
  event.preventDefault()
  if (isStamp(event.touches)) stamped(measureStamp([...event.touches]))
}
