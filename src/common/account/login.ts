import type { LoginResult } from '@/api/login'
import { loadLaunchRecords } from '@/common/launch'
import { isLoggedIn } from '@/utils/auth'
import { showModal } from '@/utils/toast'
import { setTokenToCache, setUserInfoToCache } from '@/utils/user-cache'

/** Every way to sign in ends here. */
export function storeLogin({ token, avatar, nickname, mobile, uid }: LoginResult) {
  setTokenToCache(token)
  setUserInfoToCache({ avatar, nickname, mobile, uid })
  // A logout has cleared them with everything else.
  loadLaunchRecords()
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
