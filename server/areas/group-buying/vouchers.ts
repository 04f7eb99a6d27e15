import { hash } from '../../kit/pictures/icons'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import type { Bill } from '../payments/bills'
import { type Goods, stores } from '../stores/catalog'
import { kindOf } from '../stores/records'

const TERM = 90 * 86_400_000

/** A group-buy voucher in a user's hands, from its payment or its gift on. */
export interface GroupVoucher {
  id: number
  uid: number
  goods: Goods
  /** What the store redeems it by */
  code: string
  issuedAt: number
  endsAt: number
  /** What it was bought with; free ones have none */
  bill?: Bill
  redeemedAt?: number
}

export const groupVouchers = owned((): GroupVoucher[] => [])

export const groupBuyStores = (platform: Platform) => stores(platform).filter(store => kindOf(store) === 1)

export function issueVoucher(platform: Platform, uid: number, goods: Goods, bill?: Bill): GroupVoucher {
  const id = platform.nextId()
  const now = platform.clock.now()
  const digits = String(1_000_000_000 + (hash(`voucher${id}`) % 9_000_000_000))
  const voucher = { id, uid, goods, code: `${id}${digits}`, issuedAt: now, endsAt: now + TERM, bill }
  groupVouchers(platform).push(voucher)
  return voucher
}

/** 1 to use, 2 used, 3 expired */
function voucherStatus({ clock }: Platform, { redeemedAt, endsAt }: GroupVoucher) {
  if (redeemedAt) return 2
  return endsAt > clock.now() ? 1 : 3
}

/** The vouchers of a user; those that were paid back are gone. */
export const groupVouchersOf = (platform: Platform, uid: number, status?: number) =>
  groupVouchers(platform).filter(
    voucher =>
      voucher.uid === uid &&
      !voucher.bill?.refundedAt &&
      (status === undefined || voucherStatus(platform, voucher) === status),
  )
