import { ref } from 'vue'
import { getSpecialDeliveryStatusApi } from '@/api/order'
import type { Id } from '@/api/wire'

/** What the platform has to say about deliveries from a store today. */
export function useDeliveryNotice() {
  const special_delivery_status = ref('')

  async function loadNotice(sid: Id) {
    try {
      special_delivery_status.value = (await getSpecialDeliveryStatusApi({ sid })).data || ''
    } catch (error) {
      console.warn('[submit-order]获取特殊配送信息失败', error)
    }
  }

  return { special_delivery_status, loadNotice }
}
