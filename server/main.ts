import { existsSync } from 'node:fs'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { networkInterfaces } from 'node:os'
import { getRequestListener } from '@hono/node-server'
import { createPlatform } from './app'
import { serveBuild } from './build'
import { attachSockets } from './sockets'

type Listener = (request: IncomingMessage, response: ServerResponse) => void

// The stores keep the hours of Kuala Lumpur, wherever the developer sits.
process.env.TZ = 'Asia/Kuala_Lumpur'

const options = new Set(process.argv.slice(2))
const port = Number(process.env.PORT || 5173)
const host = process.env.HOST || '0.0.0.0'

/** The packaged pictures of the app lie under /static/images/, the platform's beside them. */
const PLATFORM_PATHS = /^\/(api|uploads|dev)\/|^\/static\/(?!images\/)/

const platform = createPlatform({
  // The app reads the time of the device it runs on, so the stores open by the same clock.
  zone: -new Date().getTimezoneOffset(),
  log: line => console.log(`[platform] ${line}`),
})
const answerCall = getRequestListener(platform.app.fetch)
const server = createServer()
attachSockets(server, platform)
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
