/*
 * Fetches the payment counter of an order and starts its payment. The counter calls send the
 * action checkout and answer with the amount and the methods on offer; the paying calls send the
 * action pay and are wrapped in outgoing, so the caller gets something to transmit. Where a path
 * depends on the app mode, byMode picks it from the shared state.
 */
import { UNSETTLED_CALLS } from '@/api/unsettled-calls'
import type { Amount, Id } from '@/api/wire'
import { state } from '@/state'
import request, { outgoing } from '@/utils/request'

export interface PayMethodRow {
  /** Names the method: "credit", "alipay", "tng_wallet", ... */
  value: string
  /** Shown where the app has no title of its own for the method */
  name?: string
}

export interface CheckoutCounter {
  order: {
    fee: Amount
    /** Seconds since 1970; missing or 0 without a deadline */
    pay_endtime?: number
    order_sn: string
  }
  member?: { credit2?: Amount; brand_credit?: Amount }
  payment?: PayMethodRow[]
  is_sorvik?: number
  /** Link to open after the payment instead of reporting success */
  pay_direct_url?: string
  guotongInfo?: { agetId: string; custId: string }
}

export interface WechatPayParams {
  timeStamp: string
  nonceStr: string
  package: string
  signType: string
  paySign: string
}

/** What the provider of the chosen method needs; each method fills its own fields. */
export interface PaymentStart extends Partial<WechatPayParams> {
  /** Alipay order string */
  orderInfo?: string
  /** Payment page of the provider */
  url?: string
  client_secret?: string
  publishKey?: string
  message?: string
}

/**
 * The key is timestamp in lower case here but timeStamp in WechatPayParams, so the two records
 * can't stand in for each other.
 */
interface WechatJsConfig {
  appId: string
  timestamp: number | string
  nonceStr: string
  signature: string
}

export interface PayableOrder {
  id: Id
  orderType: string
}

const SINGLE_STORE_MODE = 1
/**
 * Reads the mode on each call, so a change counts from the next request on. Any mode other than 1
 * gets the general path.
 */
const byMode = (general: string, singleStore: string) =>
  state.appMode === SINGLE_STORE_MODE ? singleStore : general

const SINGLE_STORE_COUNTER = 'api/user.order.pay/checkoutOrPaySingleStore'

export const getCheckOutCounterInfoApi = ({ id, orderType }: PayableOrder) =>
  request.post<CheckoutCounter>(byMode('api/user.order.pay/checkoutOrPay', SINGLE_STORE_COUNTER), {
    ochannel: '',
    id,
    order_type: orderType,
    action: 'checkout',
  })

/**
 * In single-store mode this uses the same path as the counter call above, and only the ochannel
 * value tells the two apart.
 */
export const getCheckOutCounterInfoNoLoginApi = ({ id, orderType }: PayableOrder) =>
  request.post<CheckoutCounter>(byMode('api/user.order.pay/checkoutOrPayNoLogin', SINGLE_STORE_COUNTER), {
    ochannel: 'app',
    id,
    order_type: orderType,
    action: 'checkout',
  })

export const confirmPayApi = ({
  ochannel,
  id,
  orderType,
  payType,
}: PayableOrder & { payType: string; ochannel: string }) =>
  outgoing(() =>
    request.post<PaymentStart>(
      byMode('api/user.order.pay/initiatePayment', 'api/user.order.pay/initiatePaymentSingleStore'),
      { ochannel, id, order_type: orderType, pay_type: payType, action: 'pay' },
    ),
  )

/**
 * Takes its path from UNSETTLED_CALLS whatever the app mode is, unlike confirmPayApi.
 */
export const confirmPayNoLoginApi = ({ id, orderType, payType }: PayableOrder & { payType: string }) =>
  outgoing(() =>
    request.post<PaymentStart>(UNSETTLED_CALLS.payWithoutLogin, {
      ochannel: 'app',
      id,
      order_type: orderType,
      pay_type: payType,
      action: 'pay',
    }),
  )

/**
 * Offers no choice of method: pay_type is fixed to credit and ochannel stays empty.
 */
export const zeroPayApi = ({ id, orderType }: PayableOrder) =>
  outgoing(() =>
    request.post('api/user.order.pay/zeroPay', {
      ochannel: '',
      id,
      order_type: orderType,
      pay_type: 'credit',
      action: 'pay',
    }),
  )

export const getJsConfigApi = () => request.get<WechatJsConfig>('api/delivery.auth/getJsConfig')
