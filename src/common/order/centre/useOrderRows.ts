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

  const keys = () => orders.items.value.map(order => orders.key?.(order))

  async function reload() {
    if (!owner) return void showToast({ title: '请先登录' })
    const known = keys()
    await orders.refresh()
    const [newest] = keys()
    // A new order stands first: the user came to see it.
    if (newest !== undefined && !known.includes(newest)) view.scroller?.scrollTo({ top: 0 })
  }

  onMounted(orders.restart)
  onShow(reason => {
    // Pictures that cover the page are no reason to load it again; another user gets a list of their own.
    const isCovered = getStorageSync('preview_image') === true
    if (reason === 'return' && !isCovered && getTokenFromCache() === owner) reload()
  })
  onPullDownRefresh(async () => {
    await reload()
    view.refreshing.value = false
  })

  return { ...orders, load: orders.refresh }
}
