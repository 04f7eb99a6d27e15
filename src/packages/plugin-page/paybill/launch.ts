import { fromCents } from '@/common/money'

/** What the page's address says of the payment; a scanned code arrives whole in `q`. */
export interface Launch {
  /** An order that the store has made out */
  orderId?: string
  /** Names the store, as does its device */
  code?: string
  imei?: string
  sid?: string
  /** With a device: what is to be paid */
  fee?: number
}

export function readLaunch({ q, order_id, sid }: Record<string, string | undefined>): Launch {
  if (!q) return order_id ? { orderId: order_id } : { sid }
  const read = (marker: string) => q.match(new RegExp(`${marker}=(\\d+)`))?.[1]
  const orderId = read('order_id')
  if (orderId) return { orderId }
  const code = read('code')
  if (code) return { code, sid }
  const [imei, cents] = [read('imei'), read('total_fee')]
  return imei ? { imei, fee: cents === undefined ? undefined : fromCents(Number(cents)), sid } : { sid }
}

/** The amount after a key of the keypad. */
export function typeKey(amount: string, key: string): string {
  if (key === 'backspace') return amount.slice(0, -1)
  if (key === '.' && (!amount || amount.includes('.'))) return amount
  return amount + key
}
