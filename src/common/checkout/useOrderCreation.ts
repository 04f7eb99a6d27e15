import type { Id } from '@/api/wire'
import { clearUp, doubtOf, mayBeDone, nextStep, noteParts, send } from '@/base/sent'
import { type OwnPage, useOwnPage } from '@/base/useOwnPage'
import { earlierInstead } from '@/common/pay/order-doubts'
import { usePage } from '@/platform/page-hooks'
import { toApiError } from '@/utils/request'
import { showLoading, showToast } from '@/utils/toast'
import {
  type EarlierOrders,
  earlierOrders,
  endForms,
  findLostOrder,
  newOrders,
  orderName,
} from './lost-order'
import type { OrderKind } from './order-kinds'

/** No answer came; the message says what is known of the order. */
class LostAnswer extends Error {}

export function tellOrderFailure(error: unknown, own: OwnPage) {
  if (!(error instanceof LostAnswer)) showToast({ title: toApiError(error).msg })
  else if (own.isInFront()) own.ask({ title: '提示', content: error.message })
  else showToast({ title: error.message })
}

interface CreatedOrder {
  id: Id
  /** Where it is paid, when the screen may show another one by now: it was found again. */
  url?: string
  /** The user has asked to see it, for it may be paid. */
  isToSee?: boolean
}

const UNANSWERED = '上次提交没有得到答复，订单可能已经生成'

/**
 * Creates one order, however often it is tried: after a lost answer the user's orders are looked through
 * before anything is sent again. Where they can't tell, the user is asked.
 */
export function useOrderCreation<Order>(
  kind: OrderKind<Order>,
  {
    sids,
    dishes,
    forms,
  }: {
    sids: () => Id[]
    dishes: () => unknown
    /** Where the forms are kept that its order ends */
    forms: () => string[]
  },
) {
  const page = usePage()
  const { ask } = useOwnPage()
  const what = () => orderName(kind, sids())
  /** The user's orders before this one; unknown while the list of orders doesn't come */
  let earlier: EarlierOrders | undefined
  /** An order was sent on this visit, and not refused. */
  let mayExist = false
  /** The order of several stores whose parts nobody knows yet */
  let unlisted: Id | undefined

  /** A new cart, whose order the list doesn't have yet. */
  function start() {
    mayExist = false
    earlier = undefined
    listEarlier()
  }

  const latest = () =>
    kind.latest().catch(error => void console.warn('[submit-order]获取订单列表失败', error))

  async function listEarlier() {
    const orders = await latest()
    // A list that comes after the order was sent may hold it already.
    if (orders && !mayExist) earlier ??= earlierOrders(orders)
  }

  /** Each store's share can be paid by itself: what is asked about the whole is asked about them. */
  async function findParts() {
    const id = unlisted
    const orders = id && (await latest())
    if (!id || !orders) return
    unlisted = undefined
    const parts = newOrders(orders, earlierOrders([]), sids()).map(part => part.id)
    noteParts({ id, orderType: kind.type }, parts)
  }

  /** As `findLostOrder`, before the user's eyes */
  async function findLost() {
    if (nextStep(what()).do !== 'ask') return undefined
    const endLoading = showLoading({ title: '网络不稳定，正在确认订单', mask: true }, page)
    try {
      return await findLostOrder(kind, sids())
    } catch (error) {
      console.error('[submit-order]查询订单失败', error)
      throw new LostAnswer(
        '网络中断，暂时无法确认订单是否已提交。网络恢复后请再次提交，系统会先查询，不会重复下单',
      )
    } finally {
      endLoading()
    }
  }

  const lead = (id: Id) => ({ id, url: kind.foundUrl?.() ?? kind.detailUrl(id) })
  /** Of several stores' order only the parts are found, which are a store's orders. */
  const found = (id: Id) => ({ id, orderType: kind.foundUrl ? 'takeout' : kind.type })
  /** It may have come of another form than the one that found it. */
  function take({ id, forms }: { id: Id; forms?: string[] }) {
    endForms(forms)
    clearUp(what(), found(id))
    return lead(id)
  }

  /** `prepare` has the last word on what is ordered; undefined: nothing, after all. */
  async function createOrder(prepare: () => Promise<Order | undefined>): Promise<CreatedOrder | undefined> {
    if (nextStep(what()).do === 'wait') return void showToast({ title: '正在提交，请稍候' })
    const lost = await findLost()
    if (lost && mayExist) return take(lost)
    // Since that visit the cart has been filled again, or the server has yet to empty it.
    const isNews = lost && !lost.isPaid && !kind.isShared && !doubtOf(found(lost.id))
    if (isNews || lost === null) {
      const content = `${isNews ? '上次提交的订单已经生成，请到订单中支付' : UNANSWERED}。再次提交将重新下单，是否继续？`
      if (!(await ask({ title: '提示', content, showCancel: true }))) return undefined
    }
    // It may have been paid from the list, and the user not have heard of it.
    if (lost !== undefined) clearUp(what(), lost && found(lost.id))
    // Asked beside the price: nobody waits for it.
    if (!earlier) listEarlier()
    const order = await prepare()
    if (!order) return undefined
    const item = JSON.stringify(dishes())
    const instead = await earlierInstead({ what: what(), item, ask })
    if (instead) return { ...lead(instead.id), isToSee: true }
    if (page.isGone) return undefined
    mayExist = true
    try {
      const placed = (id: Id) => ({ id, orderType: kind.type })
      const details = earlier && { ...earlier, forms: forms() }
      const id = await send({ what: what(), item, details, placed }, kind.send(order))
      endForms(forms())
      if (kind.foundUrl) {
        unlisted = id
        findParts()
      }
      return { id }
    } catch (error) {
      // The order may have been created all the same: the answer was lost, not refused.
      mayExist = mayBeDone(error)
      if (!mayExist) throw error
      const created = await findLost()
      if (created === null) throw new LostAnswer(`${UNANSWERED}，请先查看订单，以免重复下单`)
      if (!created) throw new LostAnswer('网络中断，订单没有提交成功，请重试')
      return { ...take(created), url: kind.foundUrl?.() }
    }
  }

  /** An order whose answer was lost, and whose cart it has emptied */
  async function recover(): Promise<CreatedOrder | undefined> {
    try {
      const order = await findLost()
      return order ? take(order) : undefined
    } catch {
      // It has been logged; the page says what it would say without an earlier order.
      return undefined
    }
  }

  return { start, createOrder, findParts, recover, mayExist: () => mayExist }
}
