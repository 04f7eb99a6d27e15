import { ref } from 'vue'
import { type AppSocket, connectSocket } from '@/platform/socket'

/** A door that has not answered by then (ms) does not open any more. */
const REPLY_TIME = 20_000
const LEFT = '页面跳转关闭连接'

/** `lost`: there is no line to the locker. `left`: nobody waits for the door any more. */
type DoorAnswer = 'opened' | 'silent' | 'lost' | 'left'

interface LineOptions {
  url: string
  /** Whether a message of the locker says that the door is open. */
  isOpened: (text: string) => boolean
  /** No connection came about, and no door was waited for. */
  onFailed?: () => void
}

/** The line to the lockers, over which one door at a time is opened. */
export function useLockerLine({ url, isOpened, onFailed }: LineOptions) {
  const connected = ref(false)
  const isOpening = ref(false)
  let line: AppSocket | undefined
  /** Sent, or to be sent as soon as the line stands */
  let message = ''
  let settle: ((answer: DoorAnswer) => void) | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  function end(answer: DoorAnswer) {
    const settled = settle
    clearTimeout(timer)
    settle = undefined
    message = ''
    isOpening.value = false
    settled?.(answer)
  }

  function send() {
    if (!line?.send(message)) end('lost')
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
        if (line === fresh && message && isOpened(text)) end('opened')
      },
      close() {
        if (line === fresh) lose()
      },
    })
    line = fresh
  }

  /** Sends the message, over a new line if there is none, and waits for the door. */
  async function open(text: string | (() => Promise<string>)): Promise<DoorAnswer> {
    end('left')
    isOpening.value = true
    const answer = new Promise<DoorAnswer>(resolve => {
      settle = resolve
    })
    const mine = settle
    try {
      const ready = typeof text === 'string' ? text : await text()
      // Whoever left the page meanwhile does not stand before the door.
      if (settle !== mine) return answer
      message = ready
    } catch (error) {
      if (settle === mine) end('left')
      throw error
    }
    timer = setTimeout(() => end('silent'), REPLY_TIME)
    if (connected.value) send()
    else if (!line) connect()
    return answer
  }

  return { connected, isOpening, connect, disconnect, open }
}
