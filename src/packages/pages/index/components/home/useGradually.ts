import { computed, onScopeDispose, ref, watch } from 'vue'

/** Hands out a grown list a few items a frame: the first is drawn at once, and no frame draws them all. */
export function useGradually<T>(items: () => readonly T[], step = 3) {
  const count = ref(1)
  let frame = 0

  function grow() {
    if (count.value >= items().length) return
    count.value += step
    frame = requestAnimationFrame(grow)
  }

  watch(
    () => items().length,
    length => {
      cancelAnimationFrame(frame)
      if (length) frame = requestAnimationFrame(grow)
      else count.value = 1
    },
    { immediate: true },
  )
  onScopeDispose(() => cancelAnimationFrame(frame))

  return computed(() => items().slice(0, count.value))
}
