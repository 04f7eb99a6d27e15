import { onMounted } from 'vue'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { usePageQuery } from '@/platform/page-hooks'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

const MISSING = '缺少参数'

interface OrderPageOptions {
  log: string
  /** Without an order the page closes once the user has read why; otherwise it stays. */
  leaves?: boolean
  onlyOnce?: boolean
}

/** The page of the order that its address names. */
export function useOrderPage<T>(
  ask: (id: string) => Promise<T>,
  { log, leaves, onlyOnce }: OrderPageOptions,
) {
  const own = useOwnPage()
  const { id = '' } = usePageQuery()
  const order = usePageData(
    async () => {
      if (!id) throw new ApiError({ code: 0, msg: MISSING })
      return ask(id)
    },
    { log, onlyOnce },
  )

  async function leave(content: string) {
    await own.ask({ title: '提示', content })
    own.close()
  }
  onMounted(() => {
    if (id) return
    if (leaves) leave(MISSING)
    else showToast({ title: MISSING })
  })

  return { id, order, leave }
}
