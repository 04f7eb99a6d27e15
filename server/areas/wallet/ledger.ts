import type { BalanceRecord } from '@/api/credit'
import { sum, toCents, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { bills, brandBalance, brandBalances } from '../payments/bills'

/** The platform's balance, or one that is held elsewhere, named with the id of its holder */
export type Wallet = 'platform' | `agent${number}` | `store${number}` | `brand${number}`

interface Movement {
  uid: number
  wallet: Wallet
  /** What it added to the balance, gift included */
  cents: number
  /** Gift money in it; it is never refunded. */
  gift: number
  title: string
  at: number
}

/** What moved balances without a bill: recharges, refunds, payments by code. */
export const movements = owned((): Movement[] => [])

const movementsOf = (platform: Platform, user: User, wallet: Wallet) =>
  movements(platform).filter(row => row.uid === user.uid && row.wallet === wallet)

const brandOf = (wallet: Wallet) => (wallet.startsWith('brand') ? Number(wallet.slice(5)) : undefined)

/** In cents */
export function balanceOf(platform: Platform, user: User, wallet: Wallet): number {
  const brand = brandOf(wallet)
  if (brand !== undefined) return brandBalance(platform, user, brand)
  if (wallet === 'platform') return toCents(user.balance)
  return sum(movementsOf(platform, user, wallet).map(({ cents }) => cents))
}

/** The gift money in a balance: what was paid in is spent first. */
export const giftOf = (platform: Platform, user: User, wallet: Wallet) =>
  Math.min(
    balanceOf(platform, user, wallet),
    sum(movementsOf(platform, user, wallet).map(({ gift }) => gift)),
  )

export function changeBalance(
  platform: Platform,
  user: User,
  { gift = 0, ...change }: Pick<Movement, 'wallet' | 'cents' | 'title'> & { gift?: number },
) {
  const { wallet, cents } = change
  movements(platform).push({ ...change, uid: user.uid, gift, at: platform.clock.now() })
  const brand = brandOf(wallet)
  if (brand !== undefined) brandBalances(platform).push({ uid: user.uid, brand, cents })
  if (wallet === 'platform') user.balance = toRinggit(toCents(user.balance) + cents)
}

/** Pays the balance out and clears it, gift money included. */
export function clearBalance(platform: Platform, user: User, wallet: Wallet) {
  const gift = sum(movementsOf(platform, user, wallet).map(row => row.gift))
  const cents = -balanceOf(platform, user, wallet)
  changeBalance(platform, user, { wallet, cents, gift: -gift, title: '余额退款' })
}

type Row = Pick<Movement, 'cents' | 'title' | 'at'>

/** Orders that were paid from a balance, and what came back of them */
function spent(platform: Platform, user: User, wallet: Wallet): Row[] {
  const brand = brandOf(wallet)
  const method = wallet === 'platform' ? 'credit' : 'brand_credit'
  return bills(platform).flatMap(({ uid, paid, fee, title, refundedAt, kept = 0, ...bill }) => {
    if (uid !== user.uid || paid?.method !== method || (brand && brand !== bill.brand)) return []
    const payment = { cents: -fee, title, at: paid.at }
    return refundedAt ? [payment, { cents: fee - kept, title: `${title} 退款`, at: refundedAt }] : [payment]
  })
}

const signed = (cents: number) => toRinggit(cents).toFixed(2)

/** A balance's history from the newest. It adds up: what was there before it comes last. */
export function recordsOf(platform: Platform, user: User, wallet: Wallet): BalanceRecord[] {
  const hasBills = wallet === 'platform' || wallet.startsWith('brand')
  const rows = [
    ...movementsOf(platform, user, wallet),
    ...(hasBills ? spent(platform, user, wallet) : []),
  ].toSorted((a, b) => b.at - a.at)
  const before = balanceOf(platform, user, wallet) - sum(rows.map(({ cents }) => cents))
  if (before)
    rows.push({
      cents: before,
      title: '往期结余',
      at: (rows.at(-1)?.at ?? platform.clock.now()) - 86_400_000,
    })
  return rows.map(({ cents, title, at }, place) => ({
    id: rows.length - place,
    num: signed(cents),
    remark: title,
    createtime: platform.clock.text(at),
  }))
}
