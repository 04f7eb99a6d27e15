import { shallowRef } from 'vue'
import { craterOrderApi } from '@/api/locker'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { onBackPress, onLoad, usePage } from '@/platform/page-hooks'
import { decodeRecord } from '@/utils/route'
import { type DepositItem, feeUrl } from './locker'

function readItem(text?: string): DepositItem | undefined {
  const { cabInfo, lock_id = '', address = '', code = '', price = '' } = decodeRecord<DepositItem>(text) ?? {}
  return cabInfo && { cabInfo, lock_id, address, code, price }
}

/** The order for what lies in the locker: made once the door has opened, and only once. */
export function useDepositOrder() {
  const page = usePage()
  const own = useOwnPage()
  // The page opens after the door; an address alone has opened none.
  const item = shallowRef(page.isFromOutside ? undefined : readItem(page.query.item))

  const { run: create, pending } = useGuardedAction(
    async () => {
      const made = item.value
      if (!made || made.orderInfo) return made
      const { lock_id, id: channel_id } = made.cabInfo
      const { data } = await craterOrderApi({ lock_id, channel_id, code: made.code })
      item.value = { ...made, orderInfo: data }
      return item.value
    },
    { log: '[locker]创建存件订单失败' },
  )

  async function pay() {
    const made = await create()
    if (made) own.open(feeUrl(made))
  }

  onLoad(() => void create())
  onBackPress(
    () =>
      !item.value ||
      Boolean(item.value.orderInfo) ||
      own.ask({
        title: '提示',
        content: '存件订单还未生成，现在离开客户将无法开柜，确定离开吗？',
        showCancel: true,
      }),
  )

  return { item, pending, pay }
}
