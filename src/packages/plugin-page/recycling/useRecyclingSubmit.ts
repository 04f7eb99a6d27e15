import { ref } from 'vue'
import { submitRecyclingApi } from '@/api/recycling'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { onBackPress } from '@/platform/page-hooks'
import { showLoading, showToast } from '@/utils/toast'

/** Sends the goods, after which the records take the page's place. Until then leaving it asks first. */
export function useRecyclingSubmit(hasGoods: () => boolean) {
  const { ask, replace } = useOwnPage()
  const isSent = ref(false)
  onBackPress(
    () =>
      isSent.value ||
      !hasGoods() ||
      ask({ title: '提示', content: '商品还没有提交，确定离开吗？', showCancel: true }),
  )

  return useGuardedAction(
    async (offer: Parameters<typeof submitRecyclingApi>[0]) => {
      const endLoading = showLoading({ title: '提交中...', mask: true })
      try {
        await submitRecyclingApi(offer)
      } finally {
        endLoading()
      }
      isSent.value = true
      await showToast({ title: '提交成功', icon: 'success' })
      replace('/plugin-page/recycling/recyclingList')
    },
    { log: '[recycling]提交回收失败' },
  )
}
