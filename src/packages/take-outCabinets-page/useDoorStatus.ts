import { computed } from 'vue'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { onBackPress, onHide, onShow, usePageQuery } from '@/platform/page-hooks'
import { decodeText, navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { entryUrl } from './locker'
import { useDoor } from './useDoor'

const PICKUP_TIME = 120_000
const DEPOSIT_TIME = 3000

/** The last page at a locker: after a while it makes room for the next one who comes. */
export function useDoorStatus() {
  const { statu, channel, lock_id, sendData } = usePageQuery()
  const isPickup = statu === '2'
  const { openDoor } = useDoor()
  const { rest, start, stop } = useCountdown(leave)
  const secondsLeft = computed(() => Math.round(rest.value))

  function leave() {
    stop()
    navPage(entryUrl(decodeText(lock_id)), 'reLaunch')
  }

  const { run: reopen } = useGuardedAction(
    async () => {
      if (secondsLeft.value > 0 && (await openDoor(decodeText(sendData))))
        showToast({ title: '柜门已重新打开，请留意' })
    },
    { log: '[locker]重新开门失败', loading: '正在开柜' },
  )

  // Whoever looks at the records meanwhile is not called away from them.
  onShow(reason => {
    if (reason !== 'resume') start(Date.now() + (isPickup ? PICKUP_TIME : DEPOSIT_TIME))
  })
  onHide(stop)
  // What lies behind a paid deposit is done with; a pickup may go on with the next order.
  onBackPress(() => {
    if (!isPickup) leave()
    return isPickup
  })

  return { isPickup, channel: decodeText(channel), secondsLeft, reopen, leave }
}
