import { createReadStream, statSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join } from 'node:path'
import { Readable } from 'node:stream'
import { createGzip } from 'node:zlib'

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.wasm': 'application/wasm',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
}
const PAGE = '/index.html'
const SANDBOX_MARK = '<meta name="velnora-sandbox" content="1">'
const COMPRESSED = /^(text|application)\/|svg/

/** Serves a production build: its files as they are, every page address as the app's one page. */
export function serveBuild(folder: string) {
  /** The build itself knows no sandbox: only this server offers one. */
  async function* page() {
    yield (await readFile(join(folder, PAGE), 'utf8')).replace('<head>', `<head>${SANDBOX_MARK}`)
  }
  const isFile = (path: string) => statSync(join(folder, path), { throwIfNoEntry: false })?.isFile() ?? false

  return (request: IncomingMessage, response: ServerResponse) => {
    // A parsed address has no steps up left, nor backslashes, which are steps on Windows.
    const path = new URL(`http://localhost/${request.url?.replace(/^\/+/, '')}`).pathname
    const file = isFile(path) ? path : PAGE
    if (file !== path && extname(path)) {
      response.writeHead(404).end()
      return
    }
    const type = TYPES[extname(file)] ?? 'application/octet-stream'
    const isHashed = file.startsWith('/assets/')
    response.setHeader('Content-Type', type)
    response.setHeader('Cache-Control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache')
    const content: Readable = file === PAGE ? Readable.from(page()) : createReadStream(join(folder, file))
    content.on('error', error => response.destroy(error))
    if (!COMPRESSED.test(type) || !String(request.headers['accept-encoding']).includes('gzip')) {
      content.pipe(response)
      return
    }
    response.setHeader('Content-Encoding', 'gzip')
    response.setHeader('Vary', 'Accept-Encoding')
    content.pipe(createGzip()).pipe(response)
  }
}
