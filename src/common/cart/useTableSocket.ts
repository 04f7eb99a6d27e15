import { WSS_URL } from '@/config'
import { onShow, onUnload } from '@/platform/page-hooks'
import { type AppSocket, connectSocket } from '@/platform/socket'

interface CartUpdateMessage {
  current_cart_id?: number | string
  table_id?: number | string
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
export function isOthersChange(text: string, own: { tableId: number | string; cartId: number | string }) {
  const message = readMessage(text)
  return (
    message !== null &&
    String(message.table_id) === String(own.tableId) &&
    String(message.current_cart_id) !== String(own.cartId)
  )
}

/** Hears of what the others at a table order. Phones cut a hidden app's connections: a return opens it anew. */
export function useTableSocket(receive: (text: string) => void) {
  let socket: AppSocket | null = null
  let isWanted = false

  function connect() {
    isWanted = true
    socket?.close()
    const opened = connectSocket(WSS_URL, {
      message: receive,
      close: () => {
        if (socket === opened) socket = null
      },
    })
    socket = opened
  }
  onShow(() => {
    if (isWanted && !socket) connect()
  })
  onUnload(() => {
    isWanted = false
    socket?.close()
  })

  return { connect }
}
