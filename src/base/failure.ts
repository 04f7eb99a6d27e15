import type { OpenPage } from '@/platform/pages'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'

/**
 * Writes a failure down and tells the user once: `text`, or what the server said. A refusal of the
 * server's stands in a dialog on `page`, when one is given, until it has been read.
 */
export function tellFailure(error: unknown, log: string, text?: string, page?: OpenPage) {
  console.error(log, error)
  const { told, answered, msg } = toApiError(error)
  // The login page says by itself why it opens.
  if (told || isLoginExpired(error)) return
  const isRefusal = error instanceof ApiError && answered
  if (isRefusal && page && !page.isGone) showModal({ title: '提示', content: text || msg }, page)
  else showToast({ title: text || msg })
}
