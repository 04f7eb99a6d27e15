/*
 * Looks up whether the goods' store is among the user's favourites once the store is known, and
 * follows or unfollows it on a tap. The flag changes only after the server has accepted, and then
 * an event carries the new state to whoever listens.
 */
import { type Ref, ref, watch } from 'vue'
import { favoriteStoreDataApi, getFaviatePageDataApi } from '@/api/favorite'
import type { GoodsStore } from '@/api/store/good'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { appEvents } from '@/common/events'
import { isLoggedIn } from '@/utils/auth'
import { requireLogin } from '@/utils/login-page'

/** Whether the user follows the goods' store. */
export function useFollow(store: Ref<GoodsStore | undefined>) {
  const own = useOwnPage()
  const concernStatus = ref(false)

  async function getFavi() {
    if (!store.value || !isLoggedIn()) return
    try {
      const { stores } = await getFaviatePageDataApi()
      concernStatus.value = stores.some(({ sid }) => sid === store.value?.id)
    } catch (error) {
      console.error('[goodsDetail]获取收藏店铺失败', error)
    }
  }
  // Not immediate: the lookup waits for the store to arrive with the goods, and runs again when it
  // is replaced.
  watch(store, getFavi)

  const { run: favoriteStore } = useGuardedAction(
    async () => {
      if (!store.value || !requireLogin()) return
      // Taken before the request, so that the type sent, the new flag, the event and the message
      // all rest on one state.
      const isFollowed = concernStatus.value
      await favoriteStoreDataApi({ sid: store.value.id, type: isFollowed ? 2 : 1 })
      concernStatus.value = !isFollowed
      appEvents.emit('storeFollowed', { sid: store.value.id, isFollowed: !isFollowed })
      own.ask({ title: '提示', content: isFollowed ? '已取消收藏' : '收藏功' })
    },
    { log: '[goodsDetail]关注店铺失败' },
  )

  return { concernStatus, favoriteStore }
}
