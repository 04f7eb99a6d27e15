import { shallowRef } from 'vue'

/** How long (ms) a second tap may follow the first, which was meant for what stood there before */
const SECOND_TAP = 600
/** Whoever taps twice to leave takes at least a little longer. */
const DOUBLE_TAP = 300
/** How far (px) it may come down beside the first */
const MISS = 40

/** In the app's own pixels */
type Place = Record<'left' | 'top' | 'width' | 'height', string>

const placeOf = ({ left, top, width, height }: Omit<DOMRect, 'toJSON'>): Place => ({
  left: `${left - document.body.offsetLeft}px`,
  top: `${top}px`,
  width: `${width}px`,
  height: `${height}px`,
})

/** Where the last tap came down, and the button that it pressed */
let lastTap: Place[] = []
/** Where a tap presses nothing */
export const shieldedPlaces = shallowRef<Place[]>([])
let timer: ReturnType<typeof setTimeout> | undefined

export function followTaps() {
  const handleTap = ({ clientX, clientY, target }: PointerEvent) => {
    // One that the shield has taken was meant for the same button.
    if (!(target instanceof Element) || target.matches('.tapped')) return
    const button = target.closest('button')
    const finger = new DOMRect(clientX - MISS, clientY - MISS, 2 * MISS, 2 * MISS)
    lastTap = [finger, ...(button ? [button.getBoundingClientRect()] : [])].map(placeOf)
  }
  document.addEventListener('pointerdown', handleTap, { capture: true })
}

function shield(places: Place[], time: number) {
  clearTimeout(timer)
  shieldedPlaces.value = places
  // A slow phone shows it later.
  requestAnimationFrame(() => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      shieldedPlaces.value = []
    }, time)
  })
}

/** What comes up, or into sight because something goes, takes taps at once, only not where the last one came down. */
export const shieldLastTap = () => shield(lastTap, SECOND_TAP)

/** A button that turns into others: only what has come under the finger waits. */
export const shieldFinger = () => shield(lastTap.slice(0, 1), SECOND_TAP)

/** The user has gone back: a double tap is one step, two taps are two. */
export function shieldDoubleTap() {
  if (shieldedPlaces.value !== lastTap) shield(lastTap, DOUBLE_TAP)
}
