/*
 * Keeps the top-up orders and turns them into the records that the app shows. No status is stored:
 * each reading works it out from the bill's payment and the clock. `topUpDetail` finds one order
 * of the caller and hands it to `topUpRecord`, which the list uses as well.
 */
import type { TopUpCard, TopUpOrder } from '@/api/phone-recharge'
import { Refusal, type UserCall } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type LineOrder, ordersOf, serviceRecord } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'

const TYPES = {
  phone_recharge: '话费充值',
  phone_recharge_tng: 'TNG 充值',
}
const YEAR = 365 * 86_400_000
/** How long an operator takes to credit a phone */
const CREDITING = 60_000

export type TopUpType = keyof typeof TYPES

export interface TopUp extends LineOrder {
  type: TopUpType
  /** The phone that is topped up */
  line?: { phone_area: string; phone: string; operator_name: string; country_name: string }
  /** Reload codes, handed over once they are paid */
  pins?: string[]
}
export const topUps = owned((): TopUp[] => [])

/**
 * Only matters for paid orders, since `serviceRecord` puts its own state in place of this for
 * unpaid ones. Exactly 60 seconds after the payment a phone is still being credited.
 */
function stateOf(platform: Platform, { type, bill }: TopUp) {
  if (type === 'phone_recharge_tng') return { status: 30, text: '已完成' }
  const isCredited = platform.clock.now() - (bill.paid?.at ?? 0) > CREDITING
  return isCredited ? { status: 30, text: '充值成功' } : { status: 20, text: '充值中' }
}

function cardsOf(platform: Platform, { bill, pins = [] }: TopUp): TopUpCard[] {
  // Keeps the codes from leaving the server before the payment.
  if (!bill.paid) return []
  // Counts 365 days from the payment, so a span with a 29 February ends one day short of the same
  // date.
  const card_expired = platform.clock.text(bill.paid.at + YEAR).slice(0, 10)
  return pins.map(card_pin => ({ card_pin, card_expired }))
}

/**
 * The first code is spread into `phoneRecharge` itself, and the list is added only from two codes
 * on. A phone order has a `line` and no cards; an unpaid code order has neither, so the field
 * stays undefined.
 */
export function topUpRecord(platform: Platform, order: TopUp): TopUpOrder {
  const { bill, type, line } = order
  const cards = cardsOf(platform, order)
  return {
    ...serviceRecord(platform, order, stateOf(platform, order)),
    order_type: type,
    order_type_text: TYPES[type],
    pay_amount: { val: toRinggit(bill.fee), currency: 'RM' },
    pay_time: bill.paid && platform.clock.text(bill.paid.at),
    pay_id_text: payTypeText(bill),
    phoneRecharge:
      line || cards.length
        ? { ...line, ...cards[0], tngCardList: cards.length > 1 ? cards : undefined }
        : undefined,
  }
}

/**
 * `types` limits the search, so a serial number of the other kind counts as not found.
 */
export function topUpDetail(platform: Platform, call: UserCall, types: TopUpType[]): TopUpOrder {
  const sn = call.input.text('sn')
  const order = ordersOf(topUps(platform), call).find(
    ({ bill, type }) => bill.sn === sn && types.includes(type),
  )
  if (!order) throw new Refusal('订单不存在')
  return topUpRecord(platform, order)
}
