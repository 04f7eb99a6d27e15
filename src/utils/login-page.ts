import { ENTRY_PAGE } from '@/config/page-table'
import { currentPage, getCurrentPages, navigateBack, navigateTo, reLaunch } from '@/platform/pages'
import { isLoggedIn } from './auth'
import { showModal } from './toast'

export const LOGIN_PAGE = 'user-info-page/login/login'

/** Opens the login on top; after it the user is back on the page that asked, as it was. */
export function openLoginPage() {
  if (currentPage()?.path === LOGIN_PAGE) return
  navigateTo(`/${LOGIN_PAGE}?from=expireLogin`).catch(error =>
    console.error('[navigateTo]跳转页面失败', error),
  )
}

/** After every sign-in: back to the page that asked for it, as it was; the app begins anew for all others. */
export function leaveLoginPage() {
  const pages = getCurrentPages()
  // The registration may stand on top of it.
  const login = pages.findLastIndex(({ path, query }) => path === LOGIN_PAGE && query.from === 'expireLogin')
  if (login > 0) navigateBack(pages.length - login)
  else reLaunch(ENTRY_PAGE)
}

/** For taps that need an account: true with a login, else the login opens. */
export function requireLogin(): boolean {
  if (isLoggedIn()) return true
  openLoginPage()
  return false
}

/** The same before a purchase: it says first why the login opens. */
export async function confirmLogin(): Promise<boolean> {
  if (isLoggedIn()) return true
  const page = currentPage()
  await showModal({ title: '提示', content: '请先登录' })
  await new Promise(resolve => setTimeout(resolve, 500))
  if (currentPage() === page) openLoginPage()
  return false
}
