import { watch } from 'vue'
import { getBlogCreatStatusApi } from '@/api/circle'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { ENTRY_PAGE } from '@/config/page-table'
import { onShow } from '@/platform/page-hooks'
import { isLoggedIn } from '@/utils/auth'
import { confirmLogin } from '@/utils/login-page'

/** Whether this user may write: asked until the answer is yes, which then holds while the page is open. */
export function usePublishingAccess() {
  const own = useOwnPage()
  const access = useLoad(async () => (await getBlogCreatStatusApi()).data === 1, '[circle]获取发布状态失败')

  let wasSentToLogin = false
  onShow(reason => {
    if (reason === 'resume' || access.data.value) return
    if (isLoggedIn()) access.load()
    // Whoever leaves the login without one wants to leave, not to be asked again.
    else if (wasSentToLogin) own.close()
    else {
      wasSentToLogin = true
      confirmLogin()
    }
  })

  watch(access.data, async isOpen => {
    if (isOpen) return
    await own.ask({ title: '提示', content: '平台不支持用户自主发布内容', showCancel: true })
    own.open(`/${ENTRY_PAGE}`)
  })

  return access
}
