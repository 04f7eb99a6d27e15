const CONNECT_TIME = 60000

export interface SocketHandlers {
  open?: () => void
  message?: (text: string) => void
  /** Also when no connection came about. Whoever wants another one connects again. */
  close?: () => void
}

export interface AppSocket {
  /** False when nothing was sent, because the line is not open (yet, or any more). */
  send: (text: string) => boolean
  close: (reason?: string) => void
}

function openSocket(url: string) {
  try {
    return new WebSocket(url)
  } catch (error) {
    console.error('[socket]无法打开连接', url, error)
    return undefined
  }
}

export function connectSocket(url: string, { open, message, close }: SocketHandlers): AppSocket {
  const socket = openSocket(url)
  if (!socket) {
    // A line that can't be opened was lost at once; whoever asked for it has it in hand by then.
    queueMicrotask(() => close?.())
    return { send: () => false, close() {} }
  }
  const timer = setTimeout(() => socket.readyState === WebSocket.CONNECTING && socket.close(), CONNECT_TIME)
  socket.onopen = () => {
    clearTimeout(timer)
    open?.()
  }
  socket.onmessage = event => message?.(String(event.data))
  socket.onclose = () => {
    clearTimeout(timer)
    close?.()
  }
  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) return false
      socket.send(text)
      return true
    },
    close: reason => socket.close(1000, reason),
  }
}
