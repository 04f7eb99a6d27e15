import { computed } from 'vue'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { onBackPress, onHide, onShow, usePage } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { entryUrl } from './locker'
import { useDoor } from './useDoor'

const PICKUP_TIME = 120_000
const DEPOSIT_TIME = 3000

/** The last page at a locker: after a while it makes room for the next one who comes. */
export function useDoorStatus() {
  const { query, isFromOutside } = usePage()
  const { statu, channel = '', lock_id = '', sendData = '' } = query
  const own = useOwnPage()
  const isPickup = statu === '2'
  const { openDoor } = useDoor()
  const { rest, start, stop } = useCountdown(leave)
  const secondsLeft = computed(() => Math.round(rest.value))

  function leave() {
    stop()
    own.relaunch(entryUrl(lock_id))
  }

  const { run: reopen } = useGuardedAction(
    async () => {
      if (secondsLeft.value > 0 && (await openDoor(sendData))) showToast({ title: '柜门已重新打开，请留意' })
    },
    { log: '[locker]重新开门失败', loading: '正在开柜' },
  )

  onShow(reason => {
    // An address alone has opened no door.
    if (isFromOutside) leave()
    else if (reason !== 'resume') start(Date.now() + (isPickup ? PICKUP_TIME : DEPOSIT_TIME))
  })
  // Whoever looks at the records meanwhile is not called away from them; the time of a dark screen counts.
  onHide(() => own.isInFront() || stop())
  // What lies behind a paid deposit is done with; a pickup may go on with the next order.
  onBackPress(() => {
    if (!isPickup) leave()
    return isPickup
  })

  return { isKnown: !isFromOutside, isPickup, channel, secondsLeft, reopen, leave }
}
