import { onMounted } from 'vue'
import type { usePagedList } from '@/base/usePagedList'
import { onPullDownRefresh, onShow, useView } from '@/platform/page-hooks'
import { getStorageSync } from '@/platform/storage'
import { showToast } from '@/utils/toast'
import { getTokenFromCache } from '@/utils/user-cache'

/** The orders of one kind, new whenever the user chooses the kind or comes back to it. */
export function useOrderRows<T>(orders: ReturnType<typeof usePagedList<T>>) {
  const view = useView()
  const owner = getTokenFromCache()

  onMounted(orders.restart)
  onShow(reason => {
    // Pictures that cover the page are no reason to load it again; another user gets a list of their own.
    const isCovered = getStorageSync('preview_image') === true
    if (reason !== 'return' || isCovered || getTokenFromCache() !== owner) return
    if (owner) orders.refresh()
    else showToast({ title: '请先登录' })
  })
  onPullDownRefresh(async () => {
    await orders.refresh()
    view.refreshing.value = false
  })

  return { ...orders, load: orders.refresh }
}
