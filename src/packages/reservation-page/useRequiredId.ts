import { usePage } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { showToast } from '@/utils/toast'

/** The `id` that the page is opened for; without one there is nothing to show, and the page says so and leaves. */
export function useRequiredId() {
  const page = usePage()
  const { id = '' } = page.query
  if (!id) showToast({ title: '参数错误' }).then(() => closePage(page))
  return id
}
