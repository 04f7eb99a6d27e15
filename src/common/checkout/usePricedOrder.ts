import { computed, ref, shallowRef } from 'vue'
import { useOwnPage } from '@/base/useOwnPage'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { forgetWantedAddress } from '@/utils/user-cache'
import { tellOrderFailure } from './useOrderCreation'
import { useOrderPreview } from './useOrderPreview'
import { useOrderSubmit } from './useOrderSubmit'

type PreviewOptions<Asked, Answer> = Parameters<typeof useOrderPreview<Asked, Answer>>[0]
type SubmitOptions<Order> = Parameters<typeof useOrderSubmit<Order>>[0]

interface Options<Asked, Answer, Order>
  extends Omit<PreviewOptions<Asked, Answer>, 'onFailure'>,
    Omit<SubmitOptions<Order>, 'prepare' | 'onRefusal'> {
  /** The server has said no. True if the reason could be taken away: a new price is on its way. */
  mend: () => Promise<boolean>
  /** What the user agrees to by ordering */
  terms: () => string
  /** What the user had chosen and can't have any more, each loss told once */
  takeLoss?: () => string
  /** The server refuses it as it is filled in: the next opening begins anew. */
  forgetForm: () => void
  /** The order as it stands */
  order: () => Order
  /** It stands in a sheet that the user has closed: no refusal concerns the page below. */
  isClosed?: () => boolean
}

/**
 * What all checkouts have in common: the server prices the order for every choice, and what is ordered is
 * what the user has seen, once.
 */
export function usePricedOrder<Asked, Answer, Order>({
  mend,
  terms,
  takeLoss = () => '',
  forgetForm,
  order,
  isClosed = () => false,
  ...options
}: Options<Asked, Answer, Order>) {
  const own = useOwnPage()
  const submit = useOrderSubmit({
    ...options,
    prepare: confirmOrder,
    onRefusal(reason) {
      refused.value = { reason, order: standing() }
      mend()
    },
  })
  const standing = () => JSON.stringify([terms(), order()])
  const refused = shallowRef({ reason: '', order: '' })
  /** Why the store doesn't take the order as it stands, like a minimum that it doesn't reach */
  const refusal = computed(() => {
    const { reason, order } = refused.value
    return reason && order === standing() ? reason : ''
  })
  const { isPricing, isLost, priceOrder } = useOrderPreview({
    ...options,
    onAnswer(answer, asked) {
      isAwaitingLogin.value = false
      options.onAnswer(answer, asked)
    },
    onFailure: refusePreview,
  })
  const isAwaitingLogin = ref(false)
  /** Why there is no price yet, if it isn't on its way */
  const obstacle = computed(() => {
    if (isPricing.value) return undefined
    if (isAwaitingLogin.value) return 'login'
    return isLost.value ? 'failed' : undefined
  })
  let isLeaving = false
  /** Since the last submit began there was a reason to give up: told or not, nothing is ordered. */
  let isGivenUp = false

  async function giveUp(content: string, leave = own.close) {
    isGivenUp = true
    if (isLeaving || isClosed()) return
    isLeaving = true
    await own.ask({ title: '提示', content })
    isLeaving = false
    leave()
  }

  async function refusePreview(error: unknown) {
    isAwaitingLogin.value = isLoginExpired(error)
    if (isAwaitingLogin.value) return
    console.error('[submit-order]获取订单预信息失败', error)
    // A lost connection costs nothing that was chosen: the screen offers another try.
    if (isLost.value || isClosed() || (await submit.openLostOrder()) || (await mend())) return
    forgetWantedAddress()
    forgetForm()
    giveUp(toApiError(error).msg)
  }

  /** After a lost submit the cart may have become an order: it opens, and anything else has its price. */
  async function retryPrice() {
    if (!(await submit.openLostOrder())) priceOrder()
  }

  /**
   * Since the order was last priced time has passed, and its price, its time or the store's doors may have
   * changed. Nothing is ordered that the user hasn't seen.
   */
  async function confirmOrder() {
    const seen = terms()
    takeLoss()
    refused.value = { reason: '', order: '' }
    isGivenUp = false
    const isPriced = await priceOrder(error => tellOrderFailure(error, own))
    if (!isPriced || isLeaving || isGivenUp) return undefined
    if (terms() === seen) return order()
    showToast({ title: takeLoss() || '价格或时间已更新，请确认后再提交' })
    return undefined
  }

  return {
    submit,
    refusal,
    isPricing,
    isLost,
    obstacle,
    priceOrder,
    retryPrice,
    giveUp,
    /** There will be a price once the user has logged in. */
    isAwaitingLogin: () => isAwaitingLogin.value,
  }
}
