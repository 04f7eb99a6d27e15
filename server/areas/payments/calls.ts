/*
 * Shows what is to pay and by which methods, then starts or completes the payment. Each call finds
 * its bills anew by `order_type` and `id`, and one pair can mean several bills opened together.
 * Balances settle the bills at once; other methods only register a payment with `startPayment`,
 * and the bills stay open until the provider's answer arrives.
 */
import type { CheckoutCounter } from '@/api/pay'
import type { getPayType } from '@/api/pay-type'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import {
  type Bill,
  brandBalance,
  brandOf,
  concerns,
  feeOf,
  findBills,
  isPaid,
  PAYMENT_TIME,
  payFromBalance,
  refusalOf,
  settle,
} from './bills'
import { startPayment } from './providers'
import { payTypes } from './service-pay'

/**
 * `credit` has to stay first: `counter` replaces it by position when it adds the brand's balance.
 */
const METHODS = ['credit', 'alipay', 'tng_wallet', 'wechat', 'stripe']

const RECHARGES = ['recharge', 'member_store_recharge']

/** The counter at which everything but the service lines is paid. */
export function counterCalls({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  /** Guests who come in through Alipay pay by the id alone; an account sees only the bills that concern it. */
  function billsOf({ input, user }: GuestCall): Bill[] {
    const bills = findBills(platform, input.text('order_type'), input.number('id'))
    // One bill of somebody else's is enough to refuse the whole group.
    if (!bills.length || (user && !bills.every(bill => concerns(bill, user)))) throw new Refusal('订单不存在')
    return bills
  }

  /** What is still to pay; throws when nothing is. */
  function findOpenBills(call: GuestCall): Bill[] {
    const bills = billsOf(call)
    const refusal = refusalOf(bills, clock.now())
    if (refusal) throw new Refusal(refusal)
    return bills.filter(({ paid }) => !paid)
  }

  // Bills that are all paid are still shown, with their full fee. Of a group paid in part only the
  // rest counts: with 3000 of 3000 and 1000 cents settled, the fee reads 10. Closed or late bills
  // throw.
  function counter(call: GuestCall): CheckoutCounter {
    const { user } = call
    const all = billsOf(call)
    const paid = isPaid(all)
    const bills = paid ? all : findOpenBills(call)
    // Comes to 0 for a guest, and for bills of different brands, as `brandOf` then names none.
    const brand = user ? brandBalance(platform, user, brandOf(bills)) : 0
    const known = brand ? ['credit', 'brand_credit', ...METHODS.slice(1)] : METHODS
    // A balance doesn't fill itself.
    const methods = bills.some(({ type }) => RECHARGES.includes(type))
      ? known.filter(method => !method.endsWith('credit'))
      : known
    return {
      order: {
        fee: toRinggit(feeOf(bills)),
        order_sn: bills[0]?.sn ?? '',
        pay_endtime: Math.floor(
          Math.min(...bills.map(({ deadline = clock.now() + PAYMENT_TIME }) => deadline)) / 1000,
        ),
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
      const method = call.input.text('pay_type')
      const bills = findOpenBills(call)
      // `startPayment` refuses methods it doesn't know, so nothing needs checking here.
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
    // Without this check a bill with a fee would be settled below, where no balance is charged.
    if (feeOf(bills)) throw new Refusal('订单金额不为零，请选择支付方式')
    settle(platform, bills, 'credit')
  })

  open.post<typeof getPayType>('api/user.dict.pay/list', ({ origin }) => payTypes(origin))
}
