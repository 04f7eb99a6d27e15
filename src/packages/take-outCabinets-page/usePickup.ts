/*
 * Brings a customer to an open door by one of two ways: digits that are looked up, or a list of
 * orders known to wait. Both end in open, which sends the door message and, on success, marks the
 * order as taken and opens the status page. The kind of locker is read once at setup and decides
 * which API calls are used throughout.
 */
import { ref, shallowRef } from 'vue'
import {
  type DepositOrder,
  getLockInfoApi,
  getOrderInfoApi,
  getOrderTreatApi,
  getTakeoutLockInfoApi,
  getTakeoutOrderInfoApi,
  getTakeoutOrderTreatApi,
  type StoreLockerOrder,
} from '@/api/locker'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { storeOrderMessage, takeoutMessage } from '@/common/locker/messages'
import { usePageQuery } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { doorStatusUrl, isAtStoreLocker, isWaiting } from './locker'
import { useDoor } from './useDoor'

type LockerOrder = DepositOrder | StoreLockerOrder

const TAKEN = 2

/** From the customer's digits, or from the orders that are known to wait, to an open door */
export function usePickup() {
  const { lock_id = '' } = usePageQuery()
  const isStoreLocker = isAtStoreLocker()
  const locker = usePageData(
    () => (isStoreLocker ? getTakeoutLockInfoApi({ lock_id }) : getLockInfoApi({ lock_id })),
    { log: '[locker]获取外卖柜失败' },
  )
  const { openDoor } = useDoor()
  const own = useOwnPage()

  const code = ref('')
  const orders = shallowRef<LockerOrder[]>([])
  const chosen = shallowRef<LockerOrder>()
  const isListShown = ref(false)
  const isDoorShown = ref(false)

  function showOrders(found: LockerOrder[]) {
    orders.value = found
    isListShown.value = true
  }
  function showDoor(order: LockerOrder) {
    chosen.value = order
    isDoorShown.value = true
  }

  useLoadOnShow(async () => {
    try {
      const waiting = await (isStoreLocker
        ? getTakeoutOrderTreatApi({ lock_id })
        : getOrderTreatApi({ lock_id }))
      // An empty answer leaves the list alone, so a list already on screen is neither emptied nor
      // opened without rows.
      if (waiting.length) showOrders(waiting)
    } catch (error) {
      tellFailure(error, '[locker]获取待取订单失败')
    }
  })

  const { run: find } = useGuardedAction(
    async () => {
      const query = { lock_id, code: code.value }
      if (isStoreLocker) {
        const { data } = await getTakeoutOrderInfoApi(query)
        // An answer without an order_sn counts as no order found, even if data itself is present.
        return data?.order_sn ? showDoor(data) : void showToast({ title: '没有找到待取订单' })
      }
      const found = await getOrderInfoApi(query)
      const [only] = found
      // Exactly one match goes straight to its door; several are listed to choose from, and none
      // shows an empty list.
      if (only && found.length === 1) showDoor(only)
      else showOrders(found)
    },
    { log: '[locker]查询取件码失败', loading: '' },
  )

  async function open(order: LockerOrder) {
    // The presence of channelInfo tells the two order types apart and picks the message to send.
    const sendData = 'channelInfo' in order ? storeOrderMessage(order) : takeoutMessage(order)
    // When the door stays shut, the digits and the list are kept for another try.
    if (!(await openDoor(sendData))) return
    code.value = ''
    // The array and the row are replaced because a shallowRef reacts to assignment, not to changes
    // inside. The row is matched by identity: an order found by digits that is not an element of
    // the list changes nothing here. A row marked 2 is no longer waiting, so take refuses it.
    orders.value = orders.value.map(row => (row === order ? { ...row, order_status: TAKEN } : row))
    // The message goes along so that the status page can open the same door again.
    own.open(doorStatusUrl({ statu: 2, channel: order.channel_name, sendData, lock_id: order.lock_id }))
  }

  function openChosen() {
    isDoorShown.value = false
    if (chosen.value) open(chosen.value)
  }

  function take(order: LockerOrder) {
    if (!isWaiting(order)) return void showToast({ title: '该订单已经领取了！' })
    chosen.value = order
    open(order)
  }

  return { locker, code, orders, chosen, isListShown, isDoorShown, find, take, openChosen }
}
