import { onScopeDispose, ref } from 'vue'
import { getChannelApi, type StoreOrderDetail } from '@/api/order'
import { useGuardedAction } from '@/base/useGuardedAction'
import { LOCK_WEBSOCKET_URL } from '@/config'
import { onHide, onShow, onUnload } from '@/platform/page-hooks'
import { type AppSocket, connectSocket } from '@/platform/socket'
import { toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'

/** A door that has not answered by then (ms) does not open any more. */
const REPLY_TIME = 20_000
const RELOAD_DELAY = 1000

const tell = (content: string) => showModal({ title: '提示', content })

/** The locker that the order waits in: the line to it, and its door. */
export function useLocker(detail: () => StoreOrderDetail | null, reload: () => void) {
  const connected = ref(false)
  /** The door has been asked to open. */
  const isOpening = ref(false)
  /** The door has opened: did the user get it open too? */
  const asksForDoor = ref(false)
  let socket: AppSocket | null = null
  let unlockText = ''
  let replyTimer: ReturnType<typeof setTimeout> | undefined
  let reloadTimer: ReturnType<typeof setTimeout> | undefined

  function endWait() {
    clearTimeout(replyTimer)
    isOpening.value = false
  }

  function handleFailure() {
    // Most orders need no locker, so its absence is no news to them.
    if (detail()?.order.lock_status) tell('连接失败，请退出重新进入')
  }

  function reconnect() {
    connected.value = false
    try {
      const line = connectSocket(LOCK_WEBSOCKET_URL, {
        open: () => {
          if (socket === line) connected.value = true
        },
        message: text => {
          if (socket === line && text.includes('open_lock_success')) handleOpened()
        },
        close: () => {
          if (socket !== line) return
          const wasConnected = connected.value
          socket = null
          connected.value = false
          if (!wasConnected) handleFailure()
          else if (isOpening.value) tell('连接已关闭，请退出重新进入')
          endWait()
        },
      })
      socket = line
    } catch (error) {
      console.error('[locker]连接失败', error)
      handleFailure()
    }
  }

  function disconnect() {
    const line = socket
    socket = null
    connected.value = false
    endWait()
    line?.close()
  }

  /** Other customers' doors answer on the same line. */
  async function handleOpened() {
    if (!isOpening.value) return
    endWait()
    await showToast({ title: '开柜成功' })
    if (socket) asksForDoor.value = true
  }

  function sendOpenLockCommand() {
    asksForDoor.value = false
    if (!socket || !connected.value) {
      endWait()
      return void tell('连接已关闭，请退出重新进入')
    }
    isOpening.value = true
    clearTimeout(replyTimer)
    replyTimer = setTimeout(() => {
      endWait()
      showToast({ title: '系统繁忙，请稍后重试' })
    }, REPLY_TIME)
    socket.send(unlockText)
  }

  const { run: openLock } = useGuardedAction(async () => {
    const order = detail()?.order
    if (!order || isOpening.value) return
    if (!connected.value) return void tell('连接已关闭，请退出重新进入')
    if (!(await showModal({ title: '提示', content: '请确认是否开柜', showCancel: true }))) return
    isOpening.value = true
    try {
      const { ccid, lock_id, channel, panelId, order_sn, channel_id, device_sn } = (
        await getChannelApi(order.id)
      ).data
      unlockText = JSON.stringify({
        userClient: 'user',
        type: 'unlockChannel',
        method: 'order_sn',
        ccid,
        lock_id,
        channel,
        panelId,
        order_sn,
        channel_id,
        device_sn,
      })
    } catch (error) {
      console.error('[locker]获取柜门失败', error)
      endWait()
      return void showToast({ title: toApiError(error).msg })
    }
    // Whoever left the page meanwhile does not stand before the door.
    if (isOpening.value) sendOpenLockCommand()
  })

  function handleDoorOpen() {
    asksForDoor.value = false
    unlockText = ''
    reloadTimer = setTimeout(reload, RELOAD_DELAY)
  }

  onShow(reconnect)
  onHide(disconnect)
  onUnload(disconnect)
  onScopeDispose(() => clearTimeout(reloadTimer))

  return { connected, isOpening, asksForDoor, reconnect, openLock, sendOpenLockCommand, handleDoorOpen }
}
