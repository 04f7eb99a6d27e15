import { ref } from 'vue'
import { type AppSocket, connectSocket } from '@/platform/socket'
import { showLoading } from '@/utils/toast'

const LEFT = '页面跳转关闭连接'

/** `lost`: there is no line to the locker. `left`: nobody waits for the door any more. */
type DoorAnswer = 'opened' | 'lost' | 'left'

interface LineOptions {
  url: string
  /** Whether a message of the locker says that the door is open. Without it a sent message counts as that. */
  isOpened?: (text: string) => boolean
  /** No connection came about, and no door was waited for. */
  onFailed?: () => void
}

/**
 * The line to the lockers, over which one door at a time is opened. A door may take any time: the page says
 * that it waits, and is free for everything else meanwhile.
 */
export function useLockerLine({ url, isOpened, onFailed }: LineOptions) {
  const connected = ref(false)
  let line: AppSocket | undefined
  /** Sent, or to be sent as soon as the line stands */
  let message = ''
  let settle: ((answer: DoorAnswer) => void) | undefined

  function end(answer: DoorAnswer) {
    const settled = settle
    settle = undefined
    message = ''
    settled?.(answer)
  }

  function send() {
    if (!line?.send(message)) end('lost')
    else if (!isOpened) end('opened')
  }

  function lose() {
    const wasConnected = connected.value
    line = undefined
    connected.value = false
    if (settle) end('lost')
    else if (!wasConnected) onFailed?.()
  }

  function disconnect() {
    const old = line
    line = undefined
    connected.value = false
    end('left')
    old?.close(LEFT)
  }

  function connect() {
    const old = line
    line = undefined
    connected.value = false
    old?.close(LEFT)
    const fresh = connectSocket(url, {
      open() {
        if (line !== fresh) return
        connected.value = true
        if (message) send()
      },
      message(text) {
        // Other customers' doors may answer on the same line.
        if (line === fresh && message && isOpened?.(text)) end('opened')
      },
      close() {
        if (line === fresh) lose()
      },
    })
    line = fresh
  }

  /** Sends the message, over a new line if there is none, and waits for the door. */
  function open(text: string): Promise<DoorAnswer> {
    end('left')
    message = text
    const answer = new Promise<DoorAnswer>(resolve => {
      settle = resolve
    })
    if (connected.value) send()
    else if (!line) connect()
    return settle ? answer.finally(showLoading({ title: '正在开柜' })) : answer
  }

  return { connected, connect, disconnect, open }
}
