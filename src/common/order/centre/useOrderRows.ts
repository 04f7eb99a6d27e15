import { onMounted } from 'vue'
import type { usePagedList } from '@/base/usePagedList'
import { onPullDownRefresh, onShow, useView } from '@/platform/page-hooks'
import { getStorageSync } from '@/platform/storage'
import { getTokenFromCache } from '@/utils/user-cache'

/** The orders of one kind, new whenever the user chooses the kind or comes back to it. */
export function useOrderRows<T>(orders: ReturnType<typeof usePagedList<T>>) {
  const view = useView()
  /** Whose orders are shown */
  let owner = getTokenFromCache()

  function load() {
    const user = getTokenFromCache()
    const isSame = user === owner
    owner = user
    return isSame ? orders.refresh() : orders.restart()
  }

  onMounted(orders.restart)
  onShow(reason => {
    // Pictures that cover the page are no reason to load it again.
    if (reason === 'return' && getStorageSync('preview_image') !== true) load()
  })
  onPullDownRefresh(async () => {
    await load()
    view.refreshing.value = false
  })

  return { ...orders, load }
}
