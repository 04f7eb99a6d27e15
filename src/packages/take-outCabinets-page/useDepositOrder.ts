import { shallowRef } from 'vue'
import { craterOrderApi } from '@/api/locker'
import { useGuardedAction } from '@/base/useGuardedAction'
import { onBackPress, onLoad, usePage } from '@/platform/page-hooks'
import { replaceAddress } from '@/platform/pages'
import { decodeRecord, navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { type DepositItem, depositedUrl, feeUrl } from './locker'

function readItem(text?: string): DepositItem | undefined {
  const {
    cabInfo,
    lock_id = '',
    address = '',
    code = '',
    price = '',
    orderInfo,
  } = decodeRecord<DepositItem>(text) ?? {}
  return cabInfo && { cabInfo, lock_id, address, code, price, orderInfo }
}

/** The order for what lies in the locker: made once the door has opened, and only once. */
export function useDepositOrder() {
  const page = usePage()
  const item = shallowRef(readItem(page.query.item))

  const { run: create, pending } = useGuardedAction(
    async () => {
      const made = item.value
      if (!made || made.orderInfo) return made
      const { lock_id, id: channel_id } = made.cabInfo
      const { data } = await craterOrderApi({ lock_id, channel_id, code: made.code })
      item.value = { ...made, orderInfo: data }
      // A reload of the page finds this order.
      replaceAddress(page, depositedUrl(item.value))
      return item.value
    },
    { log: '[locker]创建存件订单失败' },
  )

  async function pay() {
    const made = await create()
    if (made) navPage(feeUrl(made))
  }

  onLoad(() => {
    if (item.value) create()
    else showToast({ title: '参数错误' })
  })
  onBackPress(
    () =>
      !item.value ||
      Boolean(item.value.orderInfo) ||
      showModal({
        title: '提示',
        content: '存件订单还未生成，现在离开客户将无法开柜，确定离开吗？',
        showCancel: true,
      }),
  )

  return { item, pending, pay }
}
