import { toApiError } from '@/utils/request'
import { showLoading, showToast } from '@/utils/toast'

/** Works behind the wait indicator; a refusal shows the server's reason. True when all went well. */
export async function attempt(work: () => Promise<unknown>, title?: string): Promise<boolean> {
  const endLoading = showLoading({ title, mask: true })
  try {
    await work()
    endLoading()
    return true
  } catch (error) {
    console.warn('[account]操作失败', error)
    endLoading()
    showToast({ title: toApiError(error).msg })
    return false
  }
}
