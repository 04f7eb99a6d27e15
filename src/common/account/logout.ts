import { loadLaunchRecords } from '@/common/launch'
import { setStorageSync } from '@/platform/storage'
import { clearCache } from '@/utils/cache'
import { navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { isInvitationSettled, settleInvitation } from './invite-code'

/** Nothing of the account stays on the device; what only the launch writes is fetched anew. */
export function clearDevice() {
  clearCache()
  loadLaunchRecords()
}

export async function logOut() {
  const isSettled = isInvitationSettled()
  clearDevice()
  // No welcome a second time, and no question that has been answered.
  setStorageSync('firstLogin', true)
  if (isSettled) settleInvitation()
  await showToast({ title: '清除缓存成功' })
  navPage('/pages/index/index', 'reLaunch')
}
