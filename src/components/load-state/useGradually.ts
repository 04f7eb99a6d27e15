import { computed, onScopeDispose, ref, watch } from 'vue'

/** Hands out a grown list one item a frame: the first is drawn at once, and no frame draws them all. */
export function useGradually<T>(items: () => readonly T[]) {
  const count = ref(1)
  let frame = 0

  const isDone = computed(() => count.value >= items().length)
  function grow() {
    if (isDone.value) return
    count.value++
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

  return { drawn: computed(() => items().slice(0, count.value)), isDone }
}
