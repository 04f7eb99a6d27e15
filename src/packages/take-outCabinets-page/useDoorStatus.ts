import { computed } from 'vue'
import { useCountdown } from '@/base/useCountdown'
import { useOwnPage } from '@/base/useOwnPage'
import { useLockerLine } from '@/common/locker/useLockerLine'
import { onBackPress, onShow, onUnload, usePage } from '@/platform/page-hooks'
import { navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { entryUrl, lockerSocket } from './locker'

const PICKUP_TIME = 120_000
const DEPOSIT_TIME = 3000

/** The last page at a locker: after a while it makes room for the next one who comes. */
export function useDoorStatus() {
  const { query, isFromOutside } = usePage()
  const { statu, channel = '', lock_id = '', sendData = '' } = query
  const own = useOwnPage()
  const isPickup = statu === '2'
  const line = useLockerLine({ url: lockerSocket() })
  const { rest, running, start, stop } = useCountdown(leave)
  const secondsLeft = computed(() => Math.round(rest.value))

  function leave() {
    stop()
    // The records, which only a deposit leads to, make room as well.
    if (isPickup) own.relaunch(entryUrl(lock_id))
    else navPage(entryUrl(lock_id), 'reLaunch')
  }

  async function reopen() {
    if (secondsLeft.value <= 0) return
    const answer = await line.open(sendData)
    if (answer === 'opened') showToast({ title: '柜门已重新打开，请留意' })
    if (answer === 'lost') showToast({ title: '连接失败，请稍后重试' })
  }

  if (!isFromOutside) line.connect()
  onUnload(line.disconnect)
  onShow(reason => {
    // An address alone has opened no door.
    if (isFromOutside) leave()
    else if (reason === 'open') start(Date.now() + (isPickup ? PICKUP_TIME : DEPOSIT_TIME))
    // The time was up while the user was on a page that another app had opened.
    else if (reason === 'return' && !running.value) leave()
  })
  // What lies behind a paid deposit is done with; a pickup may go on with the next order.
  onBackPress(() => {
    if (!isPickup) leave()
    return isPickup
  })

  return { isKnown: !isFromOutside, isPickup, channel, secondsLeft, reopen, leave }
}
