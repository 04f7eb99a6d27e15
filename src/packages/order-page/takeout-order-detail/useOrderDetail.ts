import { ref, shallowRef } from 'vue'
import {
  getSpecialDeliveryStatusApi,
  getTakeoutOrderDetailApi,
  type OrderLogEntry,
  orderNoticeApi,
  orderStatusListApi,
  type StoreOrderDetail,
} from '@/api/order'
import type { Id } from '@/api/wire'
import { onLoad, onPullDownRefresh, onShow, usePage } from '@/platform/page-hooks'
import { currentPage } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { navBack } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { useOrderEntry } from './useOrderEntry'

const logged = (what: string) => (error: unknown) => console.warn(`[order-detail]${what}`, error)

/** The order and its status log, as new as the last look at the page. */
export function useOrderDetail() {
  const page = usePage()
  const { type, takeLogin, findOrder } = useOrderEntry()
  const detail = shallowRef<StoreOrderDetail | null>(null)
  const statusLog = shallowRef<OrderLogEntry[]>([])
  const specialNotice = ref('')
  /** Why there is no order to load. */
  const obstacle = ref<'' | '请先登录' | '缺少参数'>('')
  let orderId: Id = ''
  let login = Promise.resolve()
  let newest = 0

  async function getOrderStatusList() {
    try {
      statusLog.value = (await orderStatusListApi(orderId)) ?? []
    } catch (error) {
      logged('获取订单记录失败')(error)
    }
  }

  function handleOrder(answer: StoreOrderDetail) {
    detail.value = answer
    getSpecialDeliveryStatusApi({ sid: answer.store.id })
      .then(({ data }) => {
        specialNotice.value = data || ''
      })
      .catch(logged('获取配送提示失败'))
    orderNoticeApi({ order_id: orderId }).catch(logged('订单通知失败'))
  }

  /** An order that is on the screen stays there when a later load fails; without one the page closes. */
  async function handleFailure(error: unknown) {
    console.error('[order-detail]获取订单失败', error)
    // The login page opens by itself, and the way back from it loads the order.
    if (isLoginExpired(error)) return
    await showToast({ title: toApiError(error).msg })
    if (!detail.value && currentPage() === page) navBack()
  }

  async function getOrderDetailData() {
    const run = ++newest
    await login
    obstacle.value = isLoggedIn() ? '' : '请先登录'
    if (obstacle.value) return
    try {
      orderId ||= await findOrder()
      if (!orderId || Number(orderId) === 0) {
        obstacle.value = '缺少参数'
        return void showToast({ title: obstacle.value })
      }
      getOrderStatusList()
      const answer = await getTakeoutOrderDetailApi({ id: orderId, type })
      if (run === newest) handleOrder(answer)
    } catch (error) {
      if (run === newest) handleFailure(error)
    }
  }

  let isReturn = false
  onLoad(() => {
    login = takeLogin()
    getOrderDetailData()
  })
  onShow(() => {
    if (isReturn) getOrderDetailData()
    isReturn = true
  })
  onPullDownRefresh(async () => {
    await getOrderDetailData()
    page.refreshing.value = false
  })

  return { type, detail, statusLog, specialNotice, obstacle, getOrderDetailData, getOrderStatusList }
}
