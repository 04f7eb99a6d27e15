import type { Server } from 'node:http'
import { type WebSocket, WebSocketServer } from 'ws'
import { openLocker } from './orders'
import type { Platform, TableNews } from './platform'

/** Answers the two socket addresses; every other upgrade on this server is the app's own. */
export function attachSockets(server: Server, platform: Platform) {
  const sockets = new WebSocketServer({ noServer: true })
  const services: Record<string, (client: WebSocket) => void> = {
    '/ws/lock': client => serveLocker(client, platform),
    '/ws/table-cart': client => followTables(client, platform),
  }
  server.on('upgrade', (request, socket, head) => {
    const path = (request.url ?? '').split('?')[0] ?? ''
    const serve = services[path]
    if (serve) sockets.handleUpgrade(request, socket, head, serve)
    else if (path.startsWith('/ws/')) socket.destroy()
  })
}

function followTables(client: WebSocket, platform: Platform) {
  const listener = (news: TableNews) => client.send(JSON.stringify(news))
  platform.tableListeners.add(listener)
  client.on('close', () => platform.tableListeners.delete(listener))
}

/** Every door opens when it is told to; couriers and customers hear it in their own words. */
function serveLocker(client: WebSocket, platform: Platform) {
  client.on('message', frame => {
    const text = String(frame)
    if (!text.includes('unlockChannel')) return
    openLocker(platform, text)
    client.send(text.includes('"user"') ? '{"type":"open_lock_success"}' : 'open success!')
  })
}
