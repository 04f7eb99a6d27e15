import { computed, ref, shallowRef } from 'vue'
import {
  getSpecialDeliveryStatusApi,
  getTakeoutOrderDetailApi,
  type OrderLogEntry,
  orderNoticeApi,
  orderStatusListApi,
  type StoreOrderDetail,
} from '@/api/order'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useFailedExit } from '@/base/useFailedExit'
import { usePageData } from '@/base/usePageData'
import { onLoad, onPullDownRefresh } from '@/platform/page-hooks'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { useOrderEntry } from './useOrderEntry'

const logged = (what: string) => (error: unknown) => console.warn(`[order-detail]${what}`, error)

/** The order and its status log, as new as the last look at the page. */
export function useOrderDetail() {
  const { type, takeLogin, findOrder } = useOrderEntry()
  const statusLog = shallowRef<OrderLogEntry[]>([])
  /** The log stands above the goods and would push them away: it comes with the order, or at the next look. */
  const showsLog = ref<boolean>()
  const specialNotice = ref('')
  const orderId = ref<Id>('')
  let login = Promise.resolve()
  /** The server is told of a load that was asked for, not of every return to the page. */
  let isNoticeDue = true

  async function getOrderStatusList() {
    try {
      statusLog.value = await orderStatusListApi(orderId.value)
    } catch (error) {
      logged('获取订单记录失败')(error)
    }
  }

  function loadSurroundings({ store }: StoreOrderDetail) {
    if (store.id !== undefined)
      getSpecialDeliveryStatusApi({ sid: store.id })
        .then(({ data }) => {
          specialNotice.value = data || ''
        })
        .catch(logged('获取配送提示失败'))
    if (isNoticeDue) orderNoticeApi({ order_id: orderId.value }).catch(logged('订单通知失败'))
    isNoticeDue = false
  }

  // Before the load that the same pull starts
  onPullDownRefresh(() => {
    isNoticeDue = true
  })
  const order = usePageData(
    async () => {
      await login
      orderId.value ||= await findOrder()
      if (!Number(orderId.value)) throw new ApiError({ code: 0, msg: '缺少参数' })
      const log = getOrderStatusList()
      const answer = await getTakeoutOrderDetailApi({ id: orderId.value, type })
      loadSurroundings(answer)
      if (showsLog.value === undefined) await aside(log, undefined, '[order-detail]获取订单记录失败')
      showsLog.value = statusLog.value.length > 0
      return answer
    },
    { log: '[order-detail]获取订单失败' },
  )
  // As long as it isn't known which order is meant, the page says so and stays.
  const state = computed(() => (Number(orderId.value) ? order.state.value : 'loading'))
  useFailedExit({ state, error: order.error }, ({ msg }) => showToast({ title: msg }))
  onLoad(() => {
    login = takeLogin()
  })

  function getOrderDetailData() {
    isNoticeDue = true
    return order.load()
  }

  return {
    type,
    order,
    detail: computed(() => order.data.value),
    statusLog,
    showsLog,
    specialNotice,
    getOrderDetailData,
    getOrderStatusList,
  }
}
