import type { Id } from '@/api/wire'
import type { OwnPage } from '@/base/useOwnPage'
import { usePage } from '@/platform/page-hooks'
import { toApiError } from '@/utils/request'
import { showLoading, showModal, showToast } from '@/utils/toast'
import type { OrderKind } from './order-kinds'

/** No answer came; the message says what is known of the order. */
class LostAnswer extends Error {}

export function tellFailure(error: unknown, own: OwnPage) {
  if (!(error instanceof LostAnswer)) showToast({ title: toApiError(error).msg })
  else if (own.isInFront()) own.ask({ title: '提示', content: error.message })
  else showToast({ title: error.message })
}

interface CreatedOrder {
  id: Id
  /** Its answer was lost; it was found among the user's orders. */
  isFound: boolean
}

const UNANSWERED = '上次提交没有得到答复，订单可能已经生成'

/**
 * Creates one order, however often it is tried: after a lost answer the user's orders are looked through
 * before anything is sent again. Where they can't tell, the user is asked.
 */
export function useOrderCreation<Order>({ send, latest }: OrderKind<Order>) {
  const page = usePage()
  /** The user's newest order before this one; unknown while the list of orders doesn't come */
  let lastOrderId: number | undefined
  let isAskingLast = false
  /** An order was sent, and not refused. */
  let mayExist = false

  /** A new cart, whose order will be newer than all there are. */
  function start() {
    mayExist = false
    lastOrderId = undefined
    findLastOrder()
  }

  async function findLastOrder() {
    if (isAskingLast || lastOrderId !== undefined) return
    isAskingLast = true
    try {
      const orders = await latest()
      // A list that comes after the order was sent may hold it already.
      if (!mayExist) lastOrderId = Math.max(0, ...orders.map(({ id }) => id))
    } catch (error) {
      console.warn('[submit-order]获取订单列表失败', error)
    } finally {
      isAskingLast = false
    }
  }

  async function findOrder(sids: Id[], after: number): Promise<CreatedOrder | undefined> {
    const endLoading = showLoading({ title: '网络不稳定，正在确认订单', mask: true }, page)
    try {
      const stores = sids.map(Number)
      const created = (await latest()).find(
        ({ id, sid, isCancelled }) => id > after && stores.includes(Number(sid)) && !isCancelled,
      )
      return created && { id: created.id, isFound: true }
    } catch (error) {
      console.error('[submit-order]查询订单失败', error)
      throw new LostAnswer(
        '网络中断，暂时无法确认订单是否已提交。网络恢复后请再次提交，系统会先查询，不会重复下单',
      )
    } finally {
      endLoading()
    }
  }

  const maySendAgain = () =>
    showModal(
      { title: '提示', content: `${UNANSWERED}。再次提交将重新下单，是否继续？`, showCancel: true },
      page,
    )

  /** `prepare` has the last word on what is ordered; undefined: nothing, after all. */
  async function createOrder(
    sids: Id[],
    prepare: () => Promise<Order | undefined>,
  ): Promise<CreatedOrder | undefined> {
    if (mayExist) {
      const earlier = lastOrderId !== undefined && (await findOrder(sids, lastOrderId))
      if (earlier) return earlier
      if (lastOrderId === undefined && !(await maySendAgain())) return undefined
    }
    // Asked beside the price: nobody waits for it.
    findLastOrder()
    const order = await prepare()
    if (!order) return undefined
    mayExist = true
    try {
      return { id: await send(order), isFound: false }
    } catch (error) {
      // The order may have been created all the same: the answer was lost, not refused.
      mayExist = !toApiError(error).answered
      if (!mayExist) throw error
      if (lastOrderId === undefined) throw new LostAnswer(`${UNANSWERED}，请先查看订单，以免重复下单`)
      const created = await findOrder(sids, lastOrderId)
      if (created) return created
      throw new LostAnswer('网络中断，订单没有提交成功，请重试')
    }
  }

  return { start, createOrder, mayExist: () => mayExist }
}
