/*
 * Shows what an order costs and takes or starts its payment. An order type and id may stand for
 * several bills: findBills fetches them and checks their owner, and findOpenBills keeps those
 * still to pay. The paying routes start from findOpenBills, then either settle at once from a
 * balance or hand over to startPayment. The counter also answers for orders already paid.
 */
import type { CheckoutCounter } from '@/api/pay'
import type { PayType } from '@/api/pay-type'
import { type Api, type GuestCall, Refusal } from '../api'
import { toRinggit } from '../money'
import {
  type Bill,
  billsOf,
  brandBalance,
  feeOf,
  isPaid,
  payFromBalance,
  refusalOf,
  settle,
  startPayment,
} from '../payments'
import { gridIconPath } from '../pictures/paths'
import type { Platform } from '../platform'

const METHODS = ['credit', 'alipay', 'tng_wallet', 'wechat', 'stripe']

/** The counter at which everything but the service lines is paid. */
export function payRoutes({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  /** Guests who come in through Alipay pay by the id alone; an account sees only its own bills. */
  function findBills({ input, user }: GuestCall): Bill[] {
    // One bill of another user is enough to refuse the whole set, with the same message as for an
    // unknown id.
    const bills = billsOf(platform, input.text('order_type'), input.number('id'))
    if (!bills.length || (user && bills.some(({ uid }) => uid !== user.uid))) throw new Refusal('订单不存在')
    return bills
  }

  /** What is still to pay; throws when nothing is. */
  function findOpenBills(call: GuestCall): Bill[] {
    const bills = findBills(call)
    const refusal = refusalOf(bills, clock.now())
    if (refusal) throw new Refusal(refusal)
    return bills.filter(({ paid }) => !paid)
  }

  function counter(call: GuestCall): CheckoutCounter {
    const { user } = call
    const all = findBills(call)
    const paid = isPaid(all)
    // findOpenBills may throw once nothing is left to pay, so a paid order keeps its full list and
    // shows its whole fee.
    const bills = paid ? all : findOpenBills(call)
    const brand = user ? brandBalance(platform, user, bills[0]?.brand) : 0
    // The brand's balance is offered second, and only when it is not zero.
    const methods = brand ? ['credit', 'brand_credit', ...METHODS.slice(1)] : METHODS
    // The bills are paid together, so the earliest deadline counts, in seconds.
    return {
      order: {
        fee: toRinggit(feeOf(bills)),
        order_sn: bills[0]?.sn ?? '',
        pay_endtime: Math.floor(Math.min(...bills.map(({ deadline }) => deadline)) / 1000),
        is_pay: paid ? 1 : 0,
      },
      member: { credit2: user?.balance ?? 0, brand_credit: toRinggit(brand) },
      payment: methods.map(value => ({ value })),
      is_sorvik: 0,
      pay_direct_url: '',
    }
  }
  post('api/user.order.pay/checkoutOrPay', counter)
  open.post('api/user.order.pay/checkoutOrPayNoLogin', counter)
  open.post('api/user.order.pay/checkoutOrPaySingleStore', counter)

  for (const path of ['initiatePayment', 'initiatePaymentSingleStore'])
    post(`api/user.order.pay/${path}`, call => {
      // The two balances are charged here and answer with an empty object; other methods return
      // what startPayment gives.
      const method = call.input.text('pay_type')
      const bills = findOpenBills(call)
      if (method !== 'credit' && method !== 'brand_credit')
        return startPayment(platform, bills, method, call.origin)
      payFromBalance(platform, call.user, bills, method)
      return {}
    })
  open.post('api/user.order.pay/initiatePaymentNoLogin', call =>
    startPayment(platform, findOpenBills(call), 'alipay', call.origin),
  )
  post('api/user.order.pay/zeroPay', call => {
    const bills = findOpenBills(call)
    // Only an amount of zero may be settled without a payment.
    if (feeOf(bills)) throw new Refusal('订单金额不为零，请选择支付方式')
    settle(platform, bills, 'credit')
  })

  open.post('api/user.dict.pay/list', ({ origin }): PayType[] => [
    { id: 2, name: '支付宝', img_url: origin + gridIconPath('credit-card', 210) },
    { id: 10, name: 'TNG钱包', img_url: origin + gridIconPath('purse', 220) },
  ])
}
