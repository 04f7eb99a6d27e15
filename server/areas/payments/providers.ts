/*
 * Makes up the data that a client needs to pay through each provider. Whatever the method, the
 * bills are stored under one string, and that same string is part of what the client gets.
 * `/dev/pay` finds the payment by it, so it must come back unchanged.
 */
import type { PaymentStart, WechatPayParams } from '@/api/pay'
import { Refusal } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { type Bill, feeOf, startedPayments } from './bills'

/**
 * The first 20 of the UUID's 32 hex digits.
 */
const newReference = () => crypto.randomUUID().replaceAll('-', '').slice(0, 20)

/** The provider will be paid for these bills; `order` is what it knows them by. */
function expectPayment(platform: Platform, bills: Bill[], method: string, order: string) {
  startedPayments(platform).set(order, { bills, method })
  return order
}

/**
 * The key is the whole `package` text with its prefix, not the bare reference.
 */
export function askWechat(platform: Platform, bills: Bill[], method = 'wechat'): WechatPayParams {
  const reference = newReference()
  return {
    timeStamp: String(Math.floor(platform.clock.now() / 1000)),
    nonceStr: reference,
    package: expectPayment(platform, bills, method, `prepay_id=wx${reference}`),
    signType: 'MD5',
    paySign: reference.toUpperCase(),
  }
}

export function askAlipay(platform: Platform, bills: Bill[], method = 'alipay') {
  const fields = {
    out_trade_no: bills[0]?.sn ?? '',
    total_amount: toRinggit(feeOf(bills)).toFixed(2),
    reference: newReference(),
  }
  // The encoded text is itself the key; its random reference keeps two attempts at one bill apart.
  return expectPayment(platform, bills, method, String(new URLSearchParams(fields)))
}

export const askWallet = (platform: Platform, bills: Bill[], origin: string) =>
  `${origin}/dev/wallet/${expectPayment(platform, bills, 'tng_wallet', newReference())}`

/** What a provider needs to take the money; /dev/pay tells how it went. */
export function startPayment(
  platform: Platform,
  bills: Bill[],
  method: string,
  origin: string,
): PaymentStart {
  if (method === 'tng_wallet') return { url: askWallet(platform, bills, origin) }
  // Variants that end in the same name share a format, but the exact method is kept and later
  // recorded on the bill.
  if (method.endsWith('alipay')) return { orderInfo: askAlipay(platform, bills, method) }
  if (method.endsWith('wechat') || method === 'helibao_jsapi') return askWechat(platform, bills, method)
  if (method !== 'stripe') throw new Refusal('不支持该支付方式')
  const secret = `pi_${newReference()}_secret`
  return {
    client_secret: expectPayment(platform, bills, method, secret),
    publishKey: 'pk_test_velnora',
  }
}
