import { getMoverInfo } from '@/api/movie'
import type { Id } from '@/api/wire'
import { usePageData } from '@/base/usePageData'
import { isSettled } from '@/common/cinema/states'
import { onHide, onShow, onUnload } from '@/platform/page-hooks'

const PAUSE = 5000

/** A ticket order, followed until nothing changes any more. */
export function useTicketOrder(id: Id) {
  const ask = async () => (await getMoverInfo({ id })).data
  const order = usePageData(ask, { log: '[cinema]获取订单失败' })
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => clearInterval(timer)
  async function follow() {
    const { data, pending } = order
    if (data.value && isSettled(data.value.queryData.status)) return stop()
    const before = data.value
    // Without an order on the screen the page says what is wrong, and offers the next try itself.
    if (!before || pending.value) return
    try {
      const answer = await ask()
      if (data.value === before) data.value = answer
    } catch (error) {
      console.warn('[cinema]刷新订单失败', error)
    }
  }

  onShow(reason => {
    stop()
    timer = setInterval(follow, PAUSE)
    if (reason === 'resume') follow()
  })
  onHide(stop)
  onUnload(stop)

  return order
}
