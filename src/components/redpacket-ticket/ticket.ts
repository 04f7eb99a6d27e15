import type { Amount, Id } from '@/api/wire'
import { twoDecimals } from '@/common/money'

/** A coupon, voucher or red packet as its card shows it. */
export interface TicketCard {
  id?: Id
  title?: string
  /** The voucher's own description */
  text?: string
  image?: string
  /** End of validity; 0: expired, empty: no end */
  endtime?: string | number
  /** Minimum spend */
  condition?: Amount
  /** Where or how it may be used */
  limit?: string
  discount?: Amount
  /** Share already collected, 0 to 100 */
  percent?: number
  /** 1: the user holds it */
  get?: 0 | 1
  /** 1 usable; 2 and 3 used and expired */
  status?: number
  /** "tuangouquan" for a group-buy voucher */
  type?: string
  is_multiple?: boolean
  is_show_use_now?: number
  is_show_refund?: number
  is_show_offline?: number
  tuangouquan_order_id?: Id
}

export const isExpired = ({ endtime }: TicketCard) => endtime === 0

/** The amount in two sizes; what is no number stands unchanged. */
export function splitAmount(amount: Amount = 0) {
  if (!Number.isFinite(Number(amount))) return { whole: String(amount), decimals: '' }
  const [whole, decimals] = twoDecimals(amount).split('.')
  return { whole: `${whole}.`, decimals }
}

/** The lines under the validity. */
export function conditionLines({ type, is_multiple, text = '', condition, limit = '' }: TicketCard) {
  return [
    type === 'tuangouquan' && !is_multiple ? text : '',
    Number(condition) ? `满${twoDecimals(condition)}可直接立减` : '',
    limit,
  ].filter(Boolean)
}

/** What the user can do with the card now. */
export function ticketActions(card: TicketCard) {
  const { status } = card
  const isSpent = isExpired(card) || status === 2 || status === 3
  const isGroupBuy = !isSpent && card.type === 'tuangouquan' && status === 1
  const isHeld = card.get === 1
  const isCollectedAll = card.percent === 100
  const hasMain = !isSpent && !(isHeld && card.is_show_use_now === 0)
  return {
    main: hasMain ? (isHeld ? '立即使用' : isCollectedAll ? '已抢完' : '立即领券') : '',
    isSpent,
    isCollectedAll,
    canGive: isGroupBuy,
    canRefund: isGroupBuy && card.is_show_refund !== 0,
    canRedeem: isGroupBuy && card.is_show_offline !== 0,
  }
}
