import { getOrderIdByOutTradeNoApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { confirmLinkedLogin, leaveAccount } from '@/common/account/login'
import { usePage } from '@/platform/page-hooks'
import { replaceAddress } from '@/platform/pages'
import { pageUrl } from '@/utils/route'
import { getTokenFromCache, setTokenToCache } from '@/utils/user-cache'

/** Which order the page was opened for, and the login that its link may carry. */
export function useOrderEntry() {
  const page = usePage()
  const { token, id, order_id, out_trade_no, type = 'once' } = page.query
  const login = order_id || out_trade_no ? token : ''
  const linkedId = (login && order_id) || id

  /** A login in an address can be read, copied and sent on: it leaves the address before anything else. */
  async function takeLogin() {
    if (token) replaceAddress(page, pageUrl(page.path, { id: linkedId, out_trade_no, type }))
    // Without the user's consent the own login stays; it may know the order too.
    if (!login || login === getTokenFromCache() || !(await confirmLinkedLogin())) return
    leaveAccount(page)
    setTokenToCache(login)
  }

  async function findOrder(): Promise<Id> {
    if (!out_trade_no) return linkedId ?? ''
    return (await getOrderIdByOutTradeNoApi({ out_trade_no })).data ?? ''
  }

  return { type, takeLogin, findOrder }
}
