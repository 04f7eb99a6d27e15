import { ref, shallowRef } from 'vue'
import { onReconnect } from '@/platform/page-hooks'

/**
 * What a page can do without: until it is there nothing stands in its place, and a failure is only written
 * down. It is asked for again when a lost connection is back.
 */
export function useExtra<T>(ask: () => Promise<T>, log: string) {
  const data = shallowRef<T>()
  const pending = ref(false)

  async function load() {
    pending.value = true
    try {
      data.value = await ask()
    } catch (error) {
      console.warn(log, error)
    }
    pending.value = false
  }
  const asked = load()
  onReconnect(() => {
    if (data.value === undefined && !pending.value) load()
  })

  return { data, pending, asked }
}
