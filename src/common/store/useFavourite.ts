/*
 * Keeps a local copy of the store's favourite flag, which follows the store whenever its value
 * changes. A tap flips the copy first and then tells the server.
 */
import { ref, watch } from 'vue'
import { postStoreCollectApi } from '@/api/store'
import { useGuardedAction } from '@/base/useGuardedAction'
import { requireLogin } from '@/utils/login-page'
import type { StoreView } from './view'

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

  const { run: favorite } = useGuardedAction(
    async () => {
      if (!requireLogin()) return
      // Flipped before the request, which reads the new value: from false to true sends type 1,
      // the way back sends 2.
      is_favorite.value = !is_favorite.value
      try {
        await postStoreCollectApi({
          sid: store().id,
          type: is_favorite.value ? 1 : 2,
          storeCode: storeCode(),
        })
      } catch (error) {
        is_favorite.value = !is_favorite.value
        // Passed on after the flip back, so that the guarded action learns of the failure too.
        throw error
      }
    },
    { log: '[store]收藏店铺失败' },
  )

  return { is_favorite, favorite }
}
