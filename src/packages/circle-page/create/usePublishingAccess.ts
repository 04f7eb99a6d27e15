import { watch } from 'vue'
import { getBlogCreatStatusApi } from '@/api/circle'
import { useLoad } from '@/base/usePageData'
import { ENTRY_PAGE } from '@/config/page-table'
import { onShow, usePage } from '@/platform/page-hooks'
import { closePage, currentPage } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { confirmLogin } from '@/utils/login-page'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'

/** Whether this user may write: asked until the answer is yes, which then holds while the page is open. */
export function usePublishingAccess() {
  const page = usePage()
  const access = useLoad(async () => (await getBlogCreatStatusApi()).data === 1, '[circle]获取发布状态失败')

  let wasSentToLogin = false
  onShow(reason => {
    if (reason === 'resume' || access.data.value) return
    if (isLoggedIn()) access.load()
    // Whoever leaves the login without one wants to leave, not to be asked again.
    else if (wasSentToLogin) closePage(page)
    else {
      wasSentToLogin = true
      confirmLogin()
    }
  })

  watch(access.data, async isOpen => {
    if (isOpen) return
    await showModal({ title: '提示', content: '平台不支持用户自主发布内容', showCancel: true }, page)
    if (currentPage() === page) navPage(`/${ENTRY_PAGE}`)
  })

  return access
}
