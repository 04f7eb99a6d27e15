import { computed, onScopeDispose, ref } from 'vue'

/** Hours, minutes and seconds, two digits each at least. */
export const clockText = ({ hours, minutes, seconds }: { hours: number; minutes: number; seconds: number }) =>
  [hours, minutes, seconds].map(part => String(part).padStart(2, '0')).join(':')

/** Seconds by which a beat may come late without the clock skipping a second */
const LATENESS = 0.1

/**
 * Counts the seconds to a moment in time. It reads the clock at every beat, so a phone that slept
 * shows the right rest when it wakes.
 */
export function useCountdown(onEnd?: () => void) {
  const rest = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function stop() {
    clearInterval(timer)
    timer = undefined
  }

  function beat() {
    rest.value = Math.max(0, (end - Date.now()) / 1000)
    if (rest.value > 0) return
    stop()
    onEnd?.()
  }

  /** Starts towards a moment in ms; a moment that has passed leaves the count at 0. */
  function start(moment: number) {
    stop()
    end = moment
    rest.value = Math.max(0, (end - Date.now()) / 1000)
    if (rest.value > 0) timer = setInterval(beat, 1000)
  }

  const wake = () => timer && document.visibilityState === 'visible' && beat()
  document.addEventListener('visibilitychange', wake)
  onScopeDispose(() => {
    stop()
    document.removeEventListener('visibilitychange', wake)
  })

  const parts = computed(() => {
    const seconds = Math.floor(rest.value + LATENESS)
    return {
      hours: Math.floor(seconds / 3600),
      minutes: Math.floor(seconds / 60) % 60,
      seconds: seconds % 60,
    }
  })

  return { rest, parts, running: computed(() => rest.value > 0), start, stop }
}
