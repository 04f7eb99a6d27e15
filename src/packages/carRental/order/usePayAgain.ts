import { goPayApi } from '@/api/car-rental'
import { useOwnPage } from '@/base/useOwnPage'
import { ApiError, outgoing, toApiError } from '@/utils/request'

const NO_SUCH_CALL = 404

/** Pays a rental order that was left unpaid. Where the server can't do that, the way on is a new order. */
export function usePayAgain() {
  const own = useOwnPage()

  async function offerNewOrder(error: unknown): Promise<never> {
    const { code, msg } = toApiError(error)
    if (code !== NO_SUCH_CALL) throw error
    const wantsNew = await own.ask({
      title: '提示',
      content: '该订单无法继续支付，是否重新下单？未支付的原订单请勿再付款。',
      showCancel: true,
      confirmText: '重新下单',
    })
    if (wantsNew) own.open('/carRental/index')
    throw new ApiError({ code, msg, told: true })
  }

  return (payment: Parameters<typeof goPayApi>[0]) =>
    outgoing(() => goPayApi(payment).transmit().catch(offerNewOrder))
}
