/*
 * Runs the platform and the app on a single HTTP server. Requests under the platform's paths go to
 * the world that the cookie picks; the rest go to a listener chosen once at start: the platform
 * itself, a build in dist/ or Vite. The server object is made before that choice, since Vite hangs
 * its hot-reload socket on it, and it listens last, once both listeners exist.
 */
import { existsSync } from 'node:fs'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { networkInterfaces } from 'node:os'
import { getRequestListener } from '@hono/node-server'
import { serveBuild } from './build'
import { attachSockets } from './sockets'
import { Worlds } from './worlds'

type Listener = (request: IncomingMessage, response: ServerResponse) => void

// The stores keep the hours of Kuala Lumpur, wherever the developer sits.
process.env.TZ = 'Asia/Kuala_Lumpur'

// The command that started this server has ended, by whatever means.
process.on('disconnect', () => process.exit())

const options = new Set(process.argv.slice(2))
/**
 * An unset or empty PORT gives 5173, while PORT=0 stays 0 and lets the system pick a free port;
 * the callback of listen reads back which one it was.
 */
const port = Number(process.env.PORT || 5173)
if (!Number.isInteger(port) || port < 0 || port > 65_535) {
  console.error(`PORT is ${process.env.PORT}, which is no port: choose a number up to 65535.`)
  process.exit(1)
}
const host = process.env.HOST || '0.0.0.0'

const PLATFORM_PATHS = /^\/(api|uploads|dev|static)\//

/**
 * getTimezoneOffset counts minutes west, so Kuala Lumpur gives -480 and the zone becomes 480. TZ
 * has to be set before this runs.
 */
const worlds = new Worlds({
  // The app reads the time of the device it runs on, so the stores open by the same clock.
  zone: -new Date().getTimezoneOffset(),
  log: line => console.log(`[platform] ${line}`),
})
const answerCall = getRequestListener(request => worlds.of(request.headers.get('cookie')).app.fetch(request))
const server = createServer()
attachSockets(server, worlds)
const serveApp = await appListener()

server.on('request', (request, response) => {
  const answer = PLATFORM_PATHS.test(request.url ?? '') ? answerCall : serveApp
  answer(request, response)
})
server.on('error', (error: NodeJS.ErrnoException) => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is in use. Choose another with PORT=...` : error)
  process.exit(1)
})
server.listen(port, host, () => {
  const address = server.address()
  const actual = typeof address === 'object' && address ? address.port : port
  console.log(`Velnora runs at http://localhost:${actual}`)
  if (host === '0.0.0.0')
    for (const name of lanAddresses()) console.log(`  on this network: http://${name}:${actual}`)
})

async function appListener(): Promise<Listener> {
  if (options.has('--api')) return answerCall
  if (options.has('--dist')) {
    if (!existsSync('dist/index.html')) {
      console.error('There is no build in dist/ yet.')
      process.exit(1)
    }
    return serveBuild('dist')
  }
  // Loaded here so that --api and --dist start without Vite.
  const { createServer: createVite } = await import('vite')
  const vite = await createVite({
    appType: 'spa',
    server: { middlewareMode: true, hmr: { server }, allowedHosts: true },
  })
  return vite.middlewares
}

function lanAddresses() {
  const found = Object.values(networkInterfaces()).flatMap(addresses => addresses ?? [])
  return found.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address }) => address)
}
