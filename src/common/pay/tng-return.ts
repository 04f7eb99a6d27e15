import type { Id } from '@/api/wire'
import { getStorageSync, setStorageSync } from '@/platform/storage'

const TNG_WALLET = 'tng_wallet'

/** Notes which order goes to the Touch 'n Go page. */
export const rememberTngOrder = (orderId: Id) => setStorageSync(TNG_WALLET, String(orderId))

/**
 * The order whose payment the user left for the Touch 'n Go page, once; empty when there is none.
 * Coming back proves no payment: load the order and show the state it really has.
 */
export function takeTngOrder(): string {
  const orderId = getStorageSync<Id>(TNG_WALLET)
  if (orderId) setStorageSync(TNG_WALLET, '')
  return orderId ? String(orderId) : ''
}
