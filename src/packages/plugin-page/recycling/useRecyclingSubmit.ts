import { ref } from 'vue'
import { submitRecyclingApi } from '@/api/recycling'
import { useGuardedAction } from '@/base/useGuardedAction'
import { onBackPress, usePage } from '@/platform/page-hooks'
import { currentPage } from '@/platform/pages'
import { navPage } from '@/utils/route'
import { closeLoading, showLoading, showModal, showToast } from '@/utils/toast'

/** Sends the goods, after which the records take the page's place. Until then leaving it asks first. */
export function useRecyclingSubmit(hasGoods: () => boolean) {
  const page = usePage()
  const isSent = ref(false)
  onBackPress(
    () =>
      isSent.value ||
      !hasGoods() ||
      showModal({ title: '提示', content: '商品还没有提交，确定离开吗？', showCancel: true }, page),
  )

  return useGuardedAction(
    async (offer: Parameters<typeof submitRecyclingApi>[0]) => {
      showLoading({ title: '提交中...', mask: true })
      try {
        await submitRecyclingApi(offer)
      } finally {
        closeLoading()
      }
      isSent.value = true
      await showToast({ title: '提交成功', icon: 'success' })
      if (currentPage() === page) navPage('/plugin-page/recycling/recyclingList', 'redirect')
    },
    { log: '[recycling]提交回收失败' },
  )
}
