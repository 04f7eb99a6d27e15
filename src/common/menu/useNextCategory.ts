import { onScopeDispose, ref } from 'vue'

/** How far (px) the finger moves up. */
const PULL = 200
const PAUSE = 500

interface Touched {
  changedTouches: Iterable<{ clientY: number }>
}

/** A long pull that begins at the end of a category leads to the next one. */
export function useNextCategory(isAtEnd: () => boolean, goOn: () => void) {
  const isSwitching = ref(false)
  let from: number | undefined
  let timer = 0

  function handleTouchStart({ changedTouches: [touch] }: Touched) {
    from = isAtEnd() ? touch?.clientY : undefined
  }
  function handleTouchEnd({ changedTouches: [touch] }: Touched) {
    if (from === undefined || !touch || from - touch.clientY <= PULL || isSwitching.value) return
    isSwitching.value = true
    timer = window.setTimeout(() => {
      isSwitching.value = false
      goOn()
    }, PAUSE)
  }
  /** The user has chosen a category meanwhile. */
  function stop() {
    clearTimeout(timer)
    isSwitching.value = false
  }
  onScopeDispose(stop)

  return { isSwitching, handleTouchStart, handleTouchEnd, stop }
}
