import { ref, watch } from 'vue'
import { requireLogin } from '@/utils/login-page'
import { useGuardedAction } from './useGuardedAction'

/** A star that answers the tap at once and turns back when the server refuses. Type 1 marks, 2 forgets. */
export function useFavourite(
  marked: () => boolean,
  tell: (type: 1 | 2) => Promise<unknown>,
  messages: { log: string; failure?: string },
) {
  const is_favorite = ref(false)
  watch(
    marked,
    value => {
      is_favorite.value = value
    },
    { immediate: true },
  )

  const { run: favorite } = useGuardedAction(async () => {
    if (!requireLogin()) return
    is_favorite.value = !is_favorite.value
    try {
      await tell(is_favorite.value ? 1 : 2)
    } catch (error) {
      is_favorite.value = !is_favorite.value
      throw error
    }
  }, messages)

  return { is_favorite, favorite }
}
