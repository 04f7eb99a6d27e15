import { ref, shallowRef, watch } from 'vue'
import { debounce } from '@/utils/util'

/** Long enough to skip the letters within a word, short enough to feel immediate. */
const PAUSE = 250

/** Finds places while the user types; an answer to an earlier text is dropped. */
export function usePlaceSearch<T>(find: (keyword: string) => Promise<T>) {
  const keyword = ref('')
  const found = shallowRef<T | null>(null)
  const status = ref<'idle' | 'searching' | 'done' | 'failed'>('idle')
  let asked = ''

  async function search() {
    const text = keyword.value.trim()
    if (!text || (text === asked && status.value !== 'failed')) return
    asked = text
    status.value = 'searching'
    try {
      const answer = await find(text)
      if (text !== asked) return
      found.value = answer
      status.value = 'done'
    } catch (error) {
      if (text !== asked) return
      console.error('[choose-address]查询地址失败', error)
      found.value = null
      status.value = 'failed'
    }
  }

  const searchSoon = debounce(search, PAUSE)
  watch(keyword, text => {
    if (text.trim()) return searchSoon()
    asked = ''
    found.value = null
    status.value = 'idle'
  })

  return { keyword, found, status, search }
}
