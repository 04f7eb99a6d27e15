import { onScopeDispose, ref } from 'vue'
import { getChannelApi, type StoreOrderDetail } from '@/api/order'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { isStoreDoorOpened, orderPageMessage } from '@/common/locker/messages'
import { useLockerLine } from '@/common/locker/useLockerLine'
import { LOCK_WEBSOCKET_URL } from '@/config'
import { onHide, onShow, onUnload } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'

const RELOAD_DELAY = 1000

/** The locker that the order waits in: the line to it, and its door. */
export function useLocker(detail: () => StoreOrderDetail | undefined, reload: () => void) {
  const own = useOwnPage()
  const tell = (content: string) => own.ask({ title: '提示', content })
  const tellClosed = () => tell('连接已关闭，请退出重新进入')
  /** The door has opened: did the user get it open too? */
  const asksForDoor = ref(false)
  let unlockText = ''
  let reloadTimer: ReturnType<typeof setTimeout> | undefined

  const { connected, connect, disconnect, open } = useLockerLine({
    url: LOCK_WEBSOCKET_URL,
    isOpened: isStoreDoorOpened,
    onFailed() {
      // Most orders need no locker, so its absence is no news to them.
      if (detail()?.order.lock_status) tell('连接失败，请退出重新进入')
    },
  })

  async function sendOpenLockCommand() {
    asksForDoor.value = false
    if (!connected.value) return void tellClosed()
    const answer = await open(unlockText)
    if (answer === 'lost') tellClosed()
    if (answer !== 'opened') return
    await showToast({ title: '开柜成功' })
    if (connected.value) asksForDoor.value = true
  }

  const { run: openLock } = useGuardedAction(
    async () => {
      const order = detail()?.order
      if (!order) return
      if (!connected.value) return void tellClosed()
      if (!(await own.ask({ title: '提示', content: '请确认是否开柜', showCancel: true }))) return
      unlockText = orderPageMessage((await getChannelApi(order.id)).data)
      // Whoever left the page meanwhile does not stand before the door. It may take its time to open.
      if (own.isInFront()) sendOpenLockCommand()
    },
    { log: '[locker]获取柜门失败' },
  )

  function handleDoorOpen() {
    asksForDoor.value = false
    unlockText = ''
    reloadTimer = setTimeout(reload, RELOAD_DELAY)
  }

  onShow(connect)
  onHide(disconnect)
  onUnload(disconnect)
  onScopeDispose(() => clearTimeout(reloadTimer))

  return {
    connected,
    asksForDoor,
    reconnect: connect,
    openLock,
    sendOpenLockCommand,
    handleDoorOpen,
  }
}
