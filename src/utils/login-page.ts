import { ENTRY_PAGE } from '@/config/page-table'
import {
  closePage,
  currentPage,
  getCurrentPages,
  navigateTo,
  type OpenPage,
  replacePage,
} from '@/platform/pages'
import { isLoggedIn } from './auth'
import { showModal } from './toast'

export const LOGIN_PAGE = 'user-info-page/login/login'

/** Pages that have sent their guest to the login, and that the guest has not tapped since */
export const guestPages = new WeakSet<OpenPage>()

/** Opens the login on top; after it the user is back on the page that asked, as it was. */
export function openLoginPage() {
  const page = currentPage()
  if (page?.path === LOGIN_PAGE) return
  if (page) guestPages.add(page)
  navigateTo(`/${LOGIN_PAGE}?from=expireLogin`).catch(error =>
    console.error('[navigateTo]跳转页面失败', error),
  )
}

/**
 * After every sign-in: back to the page that asked for it, as it was; the app begins anew for all others.
 * `page` is where the user signed in: whoever has gone on from there stays where they are.
 */
export function leaveLoginPage(page: OpenPage) {
  const pages = getCurrentPages()
  const end = pages.indexOf(page) + 1
  // The registration may stand on top of it.
  const login = pages
    .slice(0, end)
    .findLastIndex(({ path, query }) => path === LOGIN_PAGE && query.from === 'expireLogin')
  if (login > 0) pages.slice(login, end).forEach(closePage)
  else replacePage(page, ENTRY_PAGE)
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
