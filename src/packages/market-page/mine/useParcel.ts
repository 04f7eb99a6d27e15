import { ref } from 'vue'
import { type MarketOrder, postMarketGoodFinishApi, postMarketGoodSendOutApi } from '@/api/market'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { showModal, showToast } from '@/utils/toast'

/** The parcel of an order: sent by the seller with a tracking number, confirmed by the buyer. */
export function useParcel(reload: () => Promise<unknown>) {
  const isOpen = ref(false)
  const number = ref('')
  let orderId: Id = ''

  function startShipping({ id }: MarketOrder) {
    orderId = id
    isOpen.value = true
  }

  const { run: ship } = useGuardedAction(
    async () => {
      const express_no = number.value.trim()
      if (!orderId || !express_no) {
        showToast({ title: '订单ID或物流单号不能为空' })
        return
      }
      const { msg } = await postMarketGoodSendOutApi({ id: orderId, express_no })
      isOpen.value = false
      showToast({ title: msg || '发货成功' })
      await reload()
    },
    { log: '[market]发货失败', reload },
  )

  const { run: receive } = useGuardedAction(
    async ({ id }: MarketOrder) => {
      const isSure = await showModal({ title: '确认收货', content: '是否确认收货！', showCancel: true })
      if (!isSure) return
      const { msg } = await postMarketGoodFinishApi({ id })
      showToast({ title: msg || '收货成功' })
      await reload()
    },
    { log: '[market]确认收货失败', reload },
  )

  return { isOpen, number, startShipping, ship, receive }
}
