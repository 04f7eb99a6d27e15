import { computed, shallowRef, watch } from 'vue'

/**
 * The entries of a block: those its settings bring, else the server's usual ones. Null while they load;
 * a block without entries hides itself.
 */
export function useEntries<T>(
  configured: () => readonly T[] | undefined,
  load: () => Promise<readonly T[] | undefined>,
) {
  const loaded = shallowRef<readonly T[] | null>(null)
  const own = computed(() => configured() ?? [])

  watch(
    () => own.value.length > 0 || loaded.value !== null,
    async known => {
      if (known) return
      try {
        loaded.value = (await load()) ?? []
      } catch (error) {
        console.warn('[diy]获取模块数据失败', error)
        loaded.value = []
      }
    },
    { immediate: true },
  )

  return computed(() => (own.value.length ? own.value : loaded.value))
}
