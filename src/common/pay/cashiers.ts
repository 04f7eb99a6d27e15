import type { CheckoutCounter, PayableOrder } from '@/api/pay'
import { BASE_URL, GUOTONG_APP_ID, SORVIK_APP_ID } from '@/config'
import { openMiniProgram, visitMiniProgram } from '@/platform/mini-program'
import { NoPayment } from '@/platform/payment'
import { getStorageSync, removeStorageSync } from '@/platform/storage'
import { type PayResult, payFailureText } from './providers'

// Two cashiers are mini programs of their own. Opening one is not a payment.

interface CashierVisit {
  order: PayableOrder
  counter: CheckoutCounter
  /** Ends the wait for the user's return. */
  signal: AbortSignal
}

/** Neither cashier says no. */
const unclear = () => new Error('请查看是否支付完成')

const SORVIK_PAID = 'sorvikPaySuccess'
const SORVIK_READINGS = 31

export async function payAtSorvik({ order, signal }: CashierVisit): Promise<PayResult> {
  // The word of an earlier visit must not pay this order.
  removeStorageSync(SORVIK_PAID)
  try {
    await openMiniProgram({
      appId: SORVIK_APP_ID,
      path: 'pages/index/ing',
      half: true,
      extraData: { order_id: order.id, order_type: order.orderType, baseUrl: BASE_URL },
    })
  } catch (error) {
    console.error('[pay-select-modal]打开收银小程序失败', error)
    return 'unavailable'
  }
  for (let reading = 0; reading < SORVIK_READINGS; ) {
    await new Promise(resolve => setTimeout(resolve, 1000))
    if (signal.aborted) break
    // Hidden, the app is still behind the cashier: the user takes the time it takes.
    if (document.visibilityState === 'hidden') continue
    reading++
    if (!getStorageSync(SORVIK_PAID)) continue
    removeStorageSync(SORVIK_PAID)
    return 'paid'
  }
  throw unclear()
}

export async function payAtGuotong({ counter, signal }: CashierVisit): Promise<PayResult> {
  const data = {
    AGET_ID: counter.guotongInfo?.agetId,
    CUST_ID: counter.guotongInfo?.custId,
    THREE_ORDER_NO: counter.order.order_sn,
    TxnAmt: String(counter.order.fee),
    ACCESS_TYPE: '02',
    PAY_WAY: '8',
    interface: '000002',
    timeStamp: String(Math.floor(Date.now() / 1000)),
  }
  const path = `/pages/embedded/embedded?d=${encodeURIComponent(JSON.stringify(data))}`
  await visitMiniProgram({ appId: GUOTONG_APP_ID, path, half: true }, signal).catch(error => {
    // Whoever closed the payment may have paid there.
    if (!signal.aborted) throw new NoPayment(payFailureText(error))
  })
  throw unclear()
}
