/*
 * Turns the item handed over in the address into an unpaid order and leads on to the fee page.
 * Creation starts on load, and pay runs the same action again, so a failed first attempt can be
 * made up for there. The item is the shared state: once it carries orderInfo, nothing more is
 * created and leaving needs no question.
 */
import { shallowRef } from 'vue'
import { craterOrderApi, type DepositOrder, keepRecordsApi } from '@/api/locker'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { onBackPress, onLoad, usePage } from '@/platform/page-hooks'
import { decodeRecord } from '@/utils/route'
import { type DepositItem, feeUrl, RECORDS_URL } from './locker'

/**
 * Copies just the named fields, so an orderInfo in the address is dropped and has to come from the
 * server. Without a cabInfo there is no item.
 */
function readItem(text?: string): DepositItem | undefined {
  const { cabInfo, lock_id = '', address = '', code = '', price } = decodeRecord<DepositItem>(text) ?? {}
  return cabInfo && { cabInfo, lock_id, address, code, price }
}

/** The order for what lies in the locker: made once the door has opened, and only once. */
export function useDepositOrder() {
  const page = usePage()
  const own = useOwnPage()
  // The page opens after the door; an address alone has opened none.
  const item = shallowRef(page.isFromOutside ? undefined : readItem(page.query.item))

  /** The unpaid order for what lies behind the door */
  async function findOrder() {
    const made = item.value
    if (!made) return
    const { lock_id, id } = made.cabInfo
    // Ids are compared as strings, because one side may hold 17 and the other '17'.
    const isIt = (order: DepositOrder) =>
      order.order_status === 0 &&
      order.code === made.code &&
      String(order.lock_id) === String(lock_id) &&
      String(order.channel_id) === String(id)
    // Looks through the first 20 records only; an order further down is not found, and the item
    // stays as it is.
    const orderInfo = (await keepRecordsApi({ page: 1, psize: 20 })).list.find(isIt)
    if (orderInfo) item.value = { ...made, orderInfo }
  }
  const submit = useSingleSubmit({
    what: () => `locker-deposit:${item.value?.cabInfo.id}:${item.value?.code}`,
    maybe: '存件订单可能已经生成',
    again: '再次提交将重复下单',
    records: RECORDS_URL,
    reload: findOrder,
    isDone: async () => Boolean(item.value?.orderInfo),
  })

  const { run: create, pending } = useGuardedAction(
    async () => {
      const made = item.value
      // An order that exists is handed back as it is, which lets pay be tapped again without a
      // second creation.
      if (!made || made.orderInfo) return made
      const { lock_id, id: channel_id } = made.cabInfo
      const sent = await submit(craterOrderApi({ lock_id, channel_id, code: made.code }))
      if (sent) item.value = { ...made, orderInfo: sent.answer.data }
      // Read afresh instead of using made: findOrder may have replaced the item during submit,
      // even when sent is empty. Without an orderInfo the result is falsy and pay opens nothing.
      return item.value?.orderInfo && item.value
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
