import type { OpenPage } from '@/platform/pages'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'

/** The server has an answer, and it is no. */
const isRefusal = (error: unknown) => error instanceof ApiError && error.answered && !isLoginExpired(error)

/**
 * What the server refuses has changed since the page was loaded, and what got no answer may have been done: `reload`
 * brings that up to date.
 */
export async function reloadAfterFailure(error: unknown, reload?: () => unknown) {
  if (!reload || isLoginExpired(error)) return
  try {
    await reload()
  } catch (reason) {
    console.error('[page]刷新失败', reason)
  }
}

/**
 * Writes a failure down and tells the user once: `text`, or what the server said. A refusal of the
 * server's stands in a dialog on `page`, when one is given, until it has been read.
 */
export function tellFailure(error: unknown, log: string, text?: string, page?: OpenPage) {
  console.error(log, error)
  const { told, msg } = toApiError(error)
  // The login page says by itself why it opens.
  if (told || isLoginExpired(error)) return
  if (isRefusal(error) && page && !page.isGone) showModal({ title: '提示', content: text || msg }, page)
  else showToast({ title: text || msg })
}
