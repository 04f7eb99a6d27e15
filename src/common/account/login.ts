import type { LoginResult } from '@/api/login'
import { loadLaunchRecords } from '@/common/launch'
import { LAST_UID, LOCATION_INFO, TANGSHI_INFO } from '@/config/storage-keys'
import { closePage, getCurrentPages, type OpenPage } from '@/platform/pages'
import { isId } from '@/platform/shape'
import { isLoggedIn } from '@/utils/auth'
import { getCache, setCache } from '@/utils/cache'
import { showModal } from '@/utils/toast'
import { forgetWantedAddress, setTokenToCache, setUserInfoToCache } from '@/utils/user-cache'
import { bindInviter, forgetInviter, keepInviter, waitingInviter } from './inviter'
import { clearAccount } from './logout'

/**
 * An expired login leaves its user's pages open and its records on the device: they are for the one who
 * comes back, not for anybody else. Only the page of the sign-in stays, and where the phone is: whoever
 * signs in now sits at that table.
 */
export function leaveAccount(page: OpenPage) {
  clearAccount([LOCATION_INFO, TANGSHI_INFO])
  // The saved address that stands there is the last user's.
  forgetWantedAddress()
  for (const other of getCurrentPages()) if (other !== page) closePage(other)
}

/** Every way to sign in ends here; `page` is where the user has signed in, `inviteCode` what they typed there. */
export function storeLogin(
  { token, avatar, nickname, mobile, uid }: LoginResult,
  page: OpenPage,
  inviteCode = '',
) {
  const lastUid = getCache(LAST_UID, isId)
  const inviter = waitingInviter()
  if (lastUid !== null && String(lastUid) !== String(uid)) leaveAccount(page)
  setCache(LAST_UID, uid)
  setTokenToCache(token)
  setUserInfoToCache({ avatar, nickname, mobile, uid })
  // A logout has cleared them with everything else.
  loadLaunchRecords()
  // Whoever opened the invitation has only now an account.
  if (inviteCode) forgetInviter()
  else if (inviter) keepInviter(inviter)
  bindInviter()
}

/** Anybody can write a link that carries an account: the user decides whether to take it. */
export const confirmLinkedLogin = () =>
  showModal({
    title: '提示',
    content: isLoggedIn()
      ? '此链接将切换到另一个账号，当前账号会退出登录。是否切换？'
      : '此链接将为您登录账号，是否继续？',
    showCancel: true,
    confirmText: isLoggedIn() ? '切换账号' : '登录',
  })
