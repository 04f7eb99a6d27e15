import { type SharedPage, sharePage } from '@/platform/share'
import { showToast } from './toast'

const isClosed = (error: unknown) =>
  error instanceof Error && (error.name === 'AbortError' || /cancel/i.test(error.message))

/** Offers a page to the user's friends. Where nothing can share it, its address is copied, and the user told. */
export async function offerPage(page: SharedPage) {
  try {
    if ((await sharePage(page)) === 'copied') showToast({ title: '复制成功' })
  } catch (error) {
    console.warn('[share]未分享', error)
    if (!isClosed(error)) showToast({ title: '分享失败' })
  }
}
