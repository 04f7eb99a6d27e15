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

export function connectSocket(url: string, { open, message, close }: SocketHandlers): AppSocket {
  const socket = new WebSocket(url)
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
