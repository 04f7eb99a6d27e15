import { ref, watch } from 'vue'
import { requireLogin } from '@/utils/login-page'
import { tellFailure } from './failure'

/** A star that answers every tap at once and turns back when the server refuses. Type 1 marks, 2 forgets. */
export function useFavourite(
  marked: () => boolean,
  tell: (type: 1 | 2) => Promise<unknown>,
  { log, failure }: { log: string; failure?: string },
) {
  const is_favorite = ref(false)
  watch(
    marked,
    value => {
      is_favorite.value = value
    },
    { immediate: true },
  )

  async function favorite() {
    if (!requireLogin()) return
    const marks = !is_favorite.value
    is_favorite.value = marks
    try {
      await tell(marks ? 1 : 2)
    } catch (error) {
      is_favorite.value = !marks
      tellFailure(error, log, failure)
    }
  }

  return { is_favorite, favorite }
}
