import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** Writes a failure down and tells the user once: `text`, or what the server said. */
export function tellFailure(error: unknown, log: string, text?: string) {
  console.error(log, error)
  const { told, msg } = toApiError(error)
  // The login page says by itself why it opens.
  if (!told && !isLoginExpired(error)) showToast({ title: text || msg })
}
