import { onScopeDispose, ref } from 'vue'

/** The present moment in ms, moved on every second and at once when a sleeping phone wakes. */
export function useClock() {
  const now = ref(Date.now())
  const beat = () => {
    now.value = Date.now()
  }
  const timer = setInterval(beat, 1000)
  document.addEventListener('visibilitychange', beat)
  onScopeDispose(() => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', beat)
  })
  return now
}
