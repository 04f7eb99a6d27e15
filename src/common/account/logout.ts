import { forgetUnderWay } from '@/base/sent'
import { boughtAtSale } from '@/common/cart/changes'
import { forgetStoreOrders } from '@/common/checkout/order-in-progress'
import { loadLaunchRecords } from '@/common/launch'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { clearCache } from '@/utils/cache'
import { navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { isInvitationSettled, settleInvitation } from './invite-code'

/** Nothing of the account stays on the device; what only the launch writes is fetched anew. */
export function clearDevice() {
  clearCache()
  forgetStoreOrders()
  boughtAtSale.clear()
  forgetUnderWay()
  loadLaunchRecords()
}

/** The same without a second welcome, or a question that has been answered; `kept` records stay. */
export function clearAccount(kept: readonly string[] = []) {
  const isSettled = isInvitationSettled()
  const records = kept.map(key => [key, getStorageSync(key)] as const)
  clearDevice()
  setStorageSync('firstLogin', true)
  if (isSettled) settleInvitation()
  for (const [key, record] of records) if (record !== null) setStorageSync(key, record)
}

export async function logOut() {
  clearAccount()
  await showToast({ title: '清除缓存成功' })
  // All pages show the account that is gone, whichever is in front.
  navPage('/pages/index/index', 'reLaunch')
}
