import type { Id } from '@/api/wire'
import { isId } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'

const TNG_WALLET = 'tng_wallet'

/** Notes which order, and of which kind, goes to the Touch 'n Go page. */
export const rememberTngOrder = (orderId: Id, orderType: string) =>
  setStorageSync(TNG_WALLET, `${orderType}:${orderId}`)

/** The kind that a plain id was noted for by an earlier version of the app. */
const PLAIN = 'takeout'

/**
 * The order of one of these kinds whose payment the user left for the Touch 'n Go page, once; empty when
 * there is none. Coming back proves no payment: load the order and show the state it really has.
 */
export function takeTngOrder(...orderTypes: string[]): string {
  const [orderId = '', orderType = PLAIN] = String(getStorageSync(TNG_WALLET, isId) || '')
    .split(':')
    .reverse()
  if (!orderId || !orderTypes.includes(orderType)) return ''
  setStorageSync(TNG_WALLET, '')
  return orderId
}
