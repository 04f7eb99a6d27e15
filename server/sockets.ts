import type { Server } from 'node:http'
import { WebSocketServer } from 'ws'
import { AREAS } from './areas'
import type { Worlds } from './worlds'

/** Answers the areas' socket addresses; every other upgrade on this server is the app's own. */
export function attachSockets(server: Server, worlds: Worlds) {
  const sockets = new WebSocketServer({ noServer: true })
  const services = new Map(AREAS.flatMap(area => Object.entries(area.sockets ?? {})))
  server.on('upgrade', (request, socket, head) => {
    const path = (request.url ?? '').split('?')[0] ?? ''
    const serve = services.get(path)
    const platform = worlds.of(request.headers.cookie)
    if (serve) sockets.handleUpgrade(request, socket, head, client => serve(client, platform))
    else if (path.startsWith('/ws/')) socket.destroy()
  })
}
