import { getAbnormalOrderApi, getOrderDetailApi, getOrderListApi, type LiveTrayOrder } from '@/api/tray'
import { isPayable } from '@/common/order/order-texts'
import { isUnderWay } from './meal'

/** An earlier meal that is still to be paid. Where the server only says that there is one, the orders tell which. */
export async function findUnpaidMeal(): Promise<LiveTrayOrder | undefined> {
  const { data } = await getAbnormalOrderApi()
  if (data !== true) return data || undefined
  const unpaid = (await getOrderListApi(1, 15)).find(
    order => !isUnderWay(order) && isPayable({ is_pay: order.isPay, status: order.orderStatus }),
  )
  return unpaid && (await getOrderDetailApi(unpaid.id)).data
}
