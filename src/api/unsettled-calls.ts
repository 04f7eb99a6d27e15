/**
 * Calls whose names no platform server has confirmed: whoever connects one sets its names here. The app gets
 * along without an answer to each of them.
 */
export const UNSETTLED_CALLS = {
  /** Pays a rental order that was left unpaid. */
  payRental: 'api/user.order.carRental/goPay',
  /** Starts the Alipay payment of an order for someone who is not logged in. */
  payWithoutLogin: 'api/user.order.pay/initiatePaymentNoLogin',
  /** Prices and free days of a ticket to a sight */
  ticketDays: 'api/user.ticket.goods/bookDateList',
}
