const CONNECT_TIME = 60000

export interface SocketHandlers {
  open?: () => void
  message?: (text: string) => void
  close?: () => void
}

export interface AppSocket {
  send: (text: string) => void
  close: (reason?: string) => void
}

let current: WebSocket | null = null

/** One socket at a time: a new one closes the one before. */
export function connectSocket(url: string, { open, message, close }: SocketHandlers): AppSocket {
  current?.close(1000, 'replaced')
  const socket = new WebSocket(url)
  current = socket
  const timer = setTimeout(() => socket.readyState === WebSocket.CONNECTING && socket.close(), CONNECT_TIME)
  socket.onopen = () => {
    clearTimeout(timer)
    open?.()
  }
  socket.onmessage = event => message?.(String(event.data))
  socket.onclose = () => {
    clearTimeout(timer)
    if (current === socket) current = null
    close?.()
  }
  return {
    send: text => socket.readyState === WebSocket.OPEN && socket.send(text),
    close: reason => socket.close(1000, reason),
  }
}
