import { useOwnPage } from '@/base/useOwnPage'
import { usePageQuery } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'

/** The `id` that the page is opened for; without one there is nothing to show, and the page says so and leaves. */
export function useRequiredId() {
  const { close } = useOwnPage()
  const { id = '' } = usePageQuery()
  if (!id) showToast({ title: '参数错误' }).then(close)
  return id
}
