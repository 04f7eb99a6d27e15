/*
 * Tries `connectSocket` on a real local server. The server answers each message with the path of
 * its line in front, so `heard` shows both the order of events and which line carried what.
 * `beforeAll` must finish first: it puts the `ws` client where `connectSocket` looks for the
 * global one, and waits for the port.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { connectSocket } from './socket'

let server: WebSocketServer
beforeAll(async () => {
  vi.stubGlobal('WebSocket', WebSocket)
  // Port 0 lets the system pick a free one, which `connect` reads back from `address()`.
  server = new WebSocketServer({ port: 0 })
  server.on('connection', (line, { url }) => line.on('message', text => line.send(`${url} ${text}`)))
  await new Promise(resolve => server.on('listening', resolve))
})
afterAll(() => {
  vi.unstubAllGlobals()
  server.close()
})

function connect(path: string) {
  const heard: string[] = []
  const address = server.address()
  const port = typeof address === 'object' ? address?.port : 0
  const socket = connectSocket(`ws://127.0.0.1:${port}${path}`, {
    open: () => heard.push('open'),
    message: text => heard.push(text),
    close: () => heard.push('close'),
  })
  return { socket, heard }
}

it('keeps several lines apart, and says when nothing was sent', async () => {
  const table = connect('/table')
  const locker = connect('/locker')
  // Still connecting: the text is dropped, not queued, so no `/table early` turns up later.
  expect(table.socket.send('early')).toBe(false)
  await vi.waitFor(() => expect([...table.heard, ...locker.heard]).toEqual(['open', 'open']))

  expect(table.socket.send('a')).toBe(true)
  expect(locker.socket.send('b')).toBe(true)
  await vi.waitFor(() => expect(locker.heard).toEqual(['open', '/locker b']))
  table.socket.close()
  await vi.waitFor(() => expect(table.heard).toEqual(['open', '/table a', 'close']))
  expect(table.socket.send('late')).toBe(false)
  expect(locker.socket.send('c')).toBe(true)
  locker.socket.close()
})

it('counts an address that cannot be opened as a lost line', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const close = vi.fn()
  // The constructor throws for this scheme. `close` follows in a microtask, so its count is still
  // 0 on the next line.
  const socket = connectSocket('app://localhost/table', { close })
  expect([socket.send('a'), close.mock.calls.length]).toEqual([false, 0])
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce())
})
