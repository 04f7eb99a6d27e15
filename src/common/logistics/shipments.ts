import type { ShipmentOrder } from '@/api/logistics'

const STATUS_TEXTS: Record<string, string> = {
  5: '拆包中',
  10: '未付款',
  20: '待发货',
  29: '已发货',
  30: '已完成',
}

export const isUnpacking = ({ order_status }: ShipmentOrder) => order_status === 5

/** Among all orders, the warehouse has its own words for how far the unpacking is. */
export function shipmentStatus(order: ShipmentOrder, isAmongAll: boolean) {
  const text = STATUS_TEXTS[order.order_status]
  return (isAmongAll && isUnpacking(order) && order.order_status_text) || text || order.order_status_text
}
