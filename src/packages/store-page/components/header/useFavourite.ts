/*
 * Keeps a local copy of the store's favourite flag and flips it before the request goes out, so
 * the tap shows without waiting. When the store's own flag changes, the watcher overwrites the
 * copy.
 */
import { ref, watch } from 'vue'
import { postStoreCollectApi } from '@/api/store'
import { useGuardedAction } from '@/base/useGuardedAction'
import type { StoreView } from '@/common/store/view'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** The star answers the tap at once and turns back when the server refuses. */
export function useFavourite(store: () => StoreView, storeCode: () => string) {
  const is_favorite = ref(false)
  watch(
    () => store().is_favorite,
    value => {
      is_favorite.value = value
    },
    { immediate: true },
  )

  const { run: favorite } = useGuardedAction(async () => {
    is_favorite.value = !is_favorite.value
    try {
      // The copy is already flipped here, so 1 goes with a store just starred and 2 with one just
      // unstarred.
      await postStoreCollectApi({
        sid: store().id,
        type: is_favorite.value ? 1 : 2,
        storeCode: storeCode(),
      })
    } catch (error) {
      is_favorite.value = !is_favorite.value
      // An expired login brings no toast from here, though the star has still turned back.
      if (!isLoginExpired(error)) showToast({ title: toApiError(error).msg })
    }
  })

  return { is_favorite, favorite }
}
