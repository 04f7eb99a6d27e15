import { shallowRef } from 'vue'

/** How long (ms) a second tap may follow the first, which was meant for what stood there before */
const SECOND_TAP = 600
/** Whoever taps twice to leave takes at least a little longer. */
const DOUBLE_TAP = 300
/** How far (px) it may come down beside the first */
const MISS = 60
/** The same on a small button, whose neighbours are tapped on purpose */
const SMALL_MISS = 40

/** In the app's own pixels */
type Place = Record<'left' | 'top' | 'width' | 'height', string>

const placeOf = ({ left, top, width, height }: Omit<DOMRect, 'toJSON'>): Place => ({
  left: `${left - document.body.offsetLeft}px`,
  top: `${top}px`,
  width: `${width}px`,
  height: `${height}px`,
})

const around = (x: number, y: number, miss: number) =>
  placeOf(new DOMRect(x - miss, y - miss, 2 * miss, 2 * miss))

/** Around the last tap, and the button that it pressed */
let lastTap: Place[] = []
/** Closer around it */
let finger: Place[] = []
/** Where a tap presses nothing */
export const shieldedPlaces = shallowRef<Place[]>([])
let timer: ReturnType<typeof setTimeout> | undefined
let span = SECOND_TAP

/** What takes no taps in its first half second */
const lateOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('.after-a-look') : null

export function followTaps() {
  let isTaken = false
  let pressed: Element | null = null
  const handleTap = ({ clientX, clientY, target }: PointerEvent) => {
    pressed = lateOf(target)
    // One that the shield has taken was meant for the same button.
    isTaken = target instanceof Element && target.matches('.tapped')
    // A finger that taps on and on hasn't seen yet what lies there now.
    if (isTaken && shieldedPlaces.value !== finger) shield(shieldedPlaces.value, span)
    if (isTaken || !(target instanceof Element)) return
    const button = target.closest('button')
    lastTap = [around(clientX, clientY, MISS)]
    if (button) lastTap.push(placeOf(button.getBoundingClientRect()))
    finger = [around(clientX, clientY, SMALL_MISS)]
  }
  /** A finger may lift when the shield is gone already, or the half second over: what lies there now wasn't pressed. */
  const handleClick = (event: MouseEvent) => {
    const late = lateOf(event.target)
    if (event.detail && (isTaken || (late && late !== pressed))) {
      event.preventDefault()
      event.stopImmediatePropagation()
    }
    isTaken = false
  }
  document.addEventListener('pointerdown', handleTap, { capture: true })
  window.addEventListener('click', handleClick, { capture: true })
}

function shield(places: Place[], time: number) {
  clearTimeout(timer)
  span = time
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
export function shieldFinger() {
  if (shieldedPlaces.value !== lastTap) shield(finger, SECOND_TAP)
}

/** The user has gone back: a double tap is one step, two taps are two. */
export function shieldDoubleTap() {
  if (shieldedPlaces.value !== lastTap) shield(lastTap, DOUBLE_TAP)
}

let hasPressed = false
/** The same for the phone's back key: whether a press belongs to the one before. */
export function isSecondPress() {
  if (hasPressed) return true
  hasPressed = true
  // A slow phone shows later what the first one did.
  requestAnimationFrame(() =>
    setTimeout(() => {
      hasPressed = false
    }, DOUBLE_TAP),
  )
  return false
}
