import { isDoorOpened, isStoreDoorOpened } from '@/common/locker/messages'
import { useLockerLine } from '@/common/locker/useLockerLine'
import { onUnload } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { isAtStoreLocker, lockerSocket } from './locker'

/**
 * The doors of the locker that the user stands at. Every opening has a line of its own, so that a late
 * reply to an earlier one opens nothing.
 */
export function useDoor() {
  const isStoreLocker = isAtStoreLocker()
  const { open, disconnect } = useLockerLine({
    url: lockerSocket(),
    isOpened: text => isDoorOpened(text) || (isStoreLocker && isStoreDoorOpened(text)),
  })

  /** True once the door is open; a lost line has been told. */
  async function openDoor(message: string) {
    disconnect()
    const answer = await open(message)
    if (answer === 'lost') showToast({ title: '连接失败，请稍后重试' })
    return answer === 'opened'
  }

  onUnload(disconnect)

  return { openDoor }
}
