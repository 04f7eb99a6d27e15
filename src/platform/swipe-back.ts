const EDGE = 24
const DISTANCE = 80

/** An iPhone has no back key: a swipe from the left edge of the screen does what the key does elsewhere. */
export function listenForSwipeBack(back: () => void) {
  /** Two numbers: on some iPhones the touch itself goes on changing. */
  let start: { x: number; y: number } | null = null

  document.addEventListener(
    'touchstart',
    ({ touches }) => {
      const [touch, second] = touches
      start = touch && !second && touch.clientX <= EDGE ? { x: touch.clientX, y: touch.clientY } : null
    },
    { passive: true },
  )
  document.addEventListener(
    'touchend',
    ({ changedTouches: [touch] }) => {
      if (!start || !touch) return
      const across = touch.clientX - start.x
      const along = Math.abs(touch.clientY - start.y)
      start = null
      if (across > DISTANCE && across > 2 * along) back()
    },
    { passive: true },
  )
}
