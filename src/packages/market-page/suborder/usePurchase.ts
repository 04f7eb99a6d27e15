/*
 * Hands the shared bill payment a market order to create and one callback for every outcome it can
 * name, which replaces this page with the order's detail. Where no answer comes, it is given the
 * list of orders instead.
 */
import { postMarkeCreateOrderApi } from '@/api/market'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { appEvents } from '@/common/events'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { pageUrl } from '@/utils/route'
import { clearSubmitOrderChooseAddressId } from '@/utils/user-cache'

/** Orders and pays; whatever becomes of the payment, the order's own page follows. */
export function usePurchase() {
  const own = useOwnPage()
  const showOrder = (id: Id) => own.replace(pageUrl('/market-page/orderdetail/order-detail', { id }))

  return useBillPayment({
    orderType: 'market',
    create: (order: { good_id: Id; address_id: Id }) =>
      postMarkeCreateOrderApi(order).map(({ order_id }) => {
        // These run only once an order_id has come back, so a creation that fails keeps the chosen
        // address.
        appEvents.emit('refresh_store')
        clearSubmitOrderChooseAddressId()
        return order_id
      }),
    item: ({ good_id }) => good_id,
    paid: showOrder,
    left: showOrder,
    show: showOrder,
    unanswered: { records: '/market-page/mine/order-list?status=0' },
  })
}
