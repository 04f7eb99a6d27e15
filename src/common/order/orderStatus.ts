/** Text colours of status labels, readable on white. */
export const statusColors = {
  grey: '#707070',
  orangeYellow: '#a86200',
  red: '#d0271d',
  orangeRed: '#c9410f',
  blue: '#1a6fd0',
  bluePurple: '#5b5bd6',
  darkGreen: '#1c7c45',
} as const

/** Colour of a status that arrives in words. */
export function wordedStatusColor(text = '') {
  if (/取消|关闭|失效|过期|退款|拒绝/.test(text)) return statusColors.grey
  if (/[待未](付|支付)/.test(text)) return statusColors.red
  return /完成|成功|已支付|已出票|收货/.test(text) ? statusColors.darkGreen : statusColors.orangeYellow
}

const waitingText = (isPay: number, orderType: number) => {
  if (isPay !== 1) return '待付款'
  return orderType === 2 ? '待确认' : '待接单'
}

/** Status of a store order in the order lists. */
export function orderStatusValue(status: number, isPay: number, orderType: number) {
  if (status === 1) return waitingText(isPay, orderType)
  return ['', '', '已确认', '待配送', '配送中', '已完成', '已取消'][status] ?? ''
}

interface StoreOrderState {
  status: number
  is_pay: number
  /** 1 delivery, 2 pickup, 3 dine-in */
  order_type: number
  /** 7: the rider is on the way to the store */
  delivery_status?: number
}

/** Status of a store order on its own page, which tells more of the kitchen and the rider. */
export function orderStatusValueTow(order: StoreOrderState, isFinishMeal = false) {
  const { status, is_pay, order_type, delivery_status } = order
  if (order_type === 3 && isFinishMeal) return status === 6 ? '已取消' : '商家备货中'
  if (status === 2) return order_type === 2 || order_type === 3 ? '商家备货中' : '商家备货中，等待骑手接单'
  if (status === 4 && delivery_status === 7) return '待取货'
  return orderStatusValue(status, is_pay, order_type)
}

export function orderTypeValue(orderType: number, zitiType?: number) {
  if (orderType === 1) return '外卖'
  if (orderType === 2 && zitiType === 1) return '自提'
  return orderType === 2 || orderType === 3 ? '店内' : ''
}

export function orderStatusColorClass(status: number, isPay: number) {
  const { grey, red, orangeYellow, orangeRed, blue, bluePurple, darkGreen } = statusColors
  if (status === 1) return isPay === 1 ? orangeYellow : red
  return [grey, grey, orangeRed, blue, bluePurple, darkGreen][status] ?? grey
}

/** The state of a points-mall order, and its colour. */
export const creditshopOrderText = ({ is_pay, status_cn }: { is_pay: number; status_cn: string }) =>
  is_pay === 0 ? '待支付' : status_cn
export function creditshopOrderStatus(status: number, isPay?: number) {
  const { grey, red, orangeYellow, blue, darkGreen } = statusColors
  if (isPay === 0) return red
  return [blue, isPay === 1 ? orangeYellow : red, darkGreen, red][status] ?? grey
}

const mallColors: Record<string, string> = {
  nopay: statusColors.orangeYellow,
  noget: statusColors.orangeRed,
  nosend: statusColors.blue,
  refund_finish: statusColors.bluePurple,
  refund_ing: statusColors.darkGreen,
  cancel: statusColors.red,
}
export const mallOrderStatusColorClass = (statusCode: string) => mallColors[statusCode] ?? statusColors.grey
