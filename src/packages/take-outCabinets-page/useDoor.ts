import { isDoorOpened, isStoreDoorOpened } from '@/common/locker/messages'
import { useLockerLine } from '@/common/locker/useLockerLine'
import { LOCK_WEBSOCKET_URL, THIRD_LOCK_WEBSOCKET_URL } from '@/config'
import { onBackPress, onUnload } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { isAtStoreLocker } from './locker'

const FAILURES = { silent: '柜门没有回应，请稍后重试', lost: '连接失败，请稍后重试' }

/**
 * The doors of the locker that the user stands at. Every opening has a line of its own, so that a late
 * reply to an earlier one opens nothing.
 */
export function useDoor() {
  const { isOpening, open, disconnect } = useLockerLine(
    isAtStoreLocker()
      ? { url: LOCK_WEBSOCKET_URL, isOpened: text => isStoreDoorOpened(text) || isDoorOpened(text) }
      : { url: THIRD_LOCK_WEBSOCKET_URL, isOpened: isDoorOpened },
  )

  /** True once the door is open; anything else has been told. */
  async function openDoor(message: string) {
    const answer = await open(message)
    disconnect()
    if (answer === 'silent' || answer === 'lost') showToast({ title: FAILURES[answer] })
    return answer === 'opened'
  }

  // Whoever left now would not learn that a door stands open.
  onBackPress(() => !isOpening.value)
  onUnload(disconnect)

  return { openDoor }
}
