import { onScopeDispose, watch } from 'vue'
import type { Id } from '@/api/wire'
import { WSS_URL } from '@/config'
import { connections } from '@/platform/network'
import { onHide, onShow } from '@/platform/page-hooks'
import { type AppSocket, connectSocket } from '@/platform/socket'

interface CartUpdateMessage {
  current_cart_id?: Id
  table_id?: Id
}

function readMessage(text: string): CartUpdateMessage | null {
  if (!text.includes('update_cart')) return null
  try {
    return JSON.parse(text)
  } catch {
    // A frame that is cut off says nothing; the next change brings another.
    return null
  }
}

/** True when another phone at this table changed the cart. */
export function isOthersChange(text: string, own: { tableId: Id; cartId: Id }) {
  const message = readMessage(text)
  return (
    message !== null &&
    String(message.table_id) === String(own.tableId) &&
    String(message.current_cart_id) !== String(own.cartId)
  )
}

/** Pauses (ms) before another try at a lost connection; the last one repeats. */
const PAUSES = [1000, 2000, 4000, 8000, 15_000, 30_000]
const LONGEST = Math.max(...PAUSES)

/**
 * Keeps what a table shares the same on all its phones, as long as the user looks at it. `load` runs when
 * another phone changed the cart, and whenever a line stands: what happened before went unheard. `onChange`
 * follows the changes alone.
 */
export function useTableSocket({
  tableId,
  cartId = () => '',
  load,
  onChange = () => {},
}: {
  /** Empty while the user sits at no table */
  tableId: () => Id
  /** The cart that this phone itself changes */
  cartId?: () => Id
  load: () => void
  onChange?: () => void
}) {
  let socket: AppSocket | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let isShown = false
  let losses = 0

  function disconnect() {
    clearTimeout(timer)
    const old = socket
    socket = undefined
    old?.close()
  }

  function connect() {
    disconnect()
    if (!isShown || !Number(tableId())) return
    let openedAt = Number.POSITIVE_INFINITY
    const line = connectSocket(WSS_URL, {
      open() {
        if (socket !== line) return
        openedAt = Date.now()
        load()
      },
      message(text) {
        if (socket !== line || !isOthersChange(text, { tableId: tableId(), cartId: cartId() })) return
        load()
        onChange()
      },
      close() {
        if (socket !== line) return
        socket = undefined
        // A server that hangs up at once is no better than one that doesn't answer.
        if (Date.now() - openedAt > LONGEST) losses = 0
        timer = setTimeout(connect, PAUSES[losses++] ?? LONGEST)
      },
    })
    socket = line
  }

  function start() {
    losses = 0
    connect()
  }
  watch([tableId, connections], start, { flush: 'sync' })
  // Phones cut the lines of a hidden app without a word: a return opens a new one.
  onShow(() => {
    isShown = true
    start()
  })
  function stop() {
    isShown = false
    disconnect()
  }
  onHide(stop)
  onScopeDispose(stop)
}
