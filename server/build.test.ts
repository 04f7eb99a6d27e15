/*
 * Runs `serveBuild` behind a real HTTP server on a temporary folder. A secret file lies right
 * beside `dist`, so any path that climbs out of the build would show its content.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { expect, it } from 'vitest'
import { serveBuild } from './build'

it('serves the files of the build and nothing beside it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'build-'))
  mkdirSync(join(folder, 'dist'))
  writeFileSync(join(folder, 'secret.json'), 'secret')
  writeFileSync(join(folder, 'dist/index.html'), '<head></head>page')
  writeFileSync(join(folder, 'dist/app.js'), 'script')
  // Port 0 lets the system pick a free one, which can be read only once the server listens.
  const server = createServer(serveBuild(join(folder, 'dist'))).listen(0, '127.0.0.1')
  await new Promise(resolve => server.once('listening', resolve))
  const { port } = server.address() as AddressInfo
  // Browsers tidy a path before they send it; others don't.
  const read = (path: string) =>
    new Promise<string>((resolve, reject) => {
      // Node sends this path unchanged, whereas `fetch` would resolve the dots first.
      request({ host: '127.0.0.1', port, path }, response => resolve(text(response)))
        .on('error', reject)
        .end()
    })

  try {
    // The query is no part of the file name. `/store/7` names no file and has no extension, so it
    // gets the page.
    expect(await read('/app.js?v=1')).toBe('script')
    expect(await read('/store/7')).toContain('page')
    for (const path of [
      '../secret.json',
      '/../secret.json',
      '/x/../../secret.json',
      '..//secret.json',
      '/..\\secret.json',
    ])
      expect(await read(path)).not.toContain('secret')
  } finally {
    server.close()
    rmSync(folder, { recursive: true })
  }
})
