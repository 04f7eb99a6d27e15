import { postMarkeCreateOrderApi } from '@/api/market'
import type { Id } from '@/api/wire'
import { appEvents } from '@/common/events'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { usePage } from '@/platform/page-hooks'
import { closePage, currentPage } from '@/platform/pages'
import { navPage, pageUrl } from '@/utils/route'
import { clearSubmitOrderChooseAddressId } from '@/utils/user-cache'

/** Orders and pays; whatever becomes of the payment, the order's own page follows. */
export function usePurchase() {
  const page = usePage()
  function showOrder(id: Id) {
    if (currentPage() === page) navPage(pageUrl('/market-page/orderdetail/order-detail', { id }), 'redirect')
    // The user is elsewhere already, and must not come back to order once more.
    else closePage(page)
  }

  return useBillPayment({
    orderType: 'market',
    create: async (order: { good_id: Id; address_id: Id }) => {
      const { order_id } = await postMarkeCreateOrderApi(order)
      appEvents.emit('refresh_store')
      clearSubmitOrderChooseAddressId()
      return order_id
    },
    paid: showOrder,
    left: showOrder,
    oneTry: true,
  })
}
