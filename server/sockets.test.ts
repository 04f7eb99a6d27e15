/*
 * Runs a real HTTP server with a WebSocket client to check that a cart change reaches a phone in
 * the same world and not one in another.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, it } from 'vitest'
import { WebSocket } from 'ws'
import { TEST_USER } from './areas/accounts/test-user'
import { signIn } from './kit/users'
import { attachSockets } from './sockets'
import { ask, NOON } from './testing'
import { Worlds } from './worlds'

it('tells a phone what happens at the tables of its own world', async () => {
  const worlds = new Worlds({ now: NOON })
  // Port 0 lets the system pick a free one, which is known only after "listening".
  const server = createServer().listen(0, '127.0.0.1')
  attachSockets(server, worlds)
  await new Promise(resolve => server.once('listening', resolve))
  const { port } = server.address() as AddressInfo
  const phone = new WebSocket(`ws://127.0.0.1:${port}/ws/table-cart`, { headers: { cookie: 'world=ours' } })
  await new Promise(resolve => phone.once('open', resolve))
  // Listens before any cart changes, or the frame could arrive unheard.
  const heard = new Promise<string>(resolve => phone.once('message', frame => resolve(String(frame))))

  // The other world goes first on purpose: if its change leaked, the first frame would carry table
  // 4 and the check for 5 would fail.
  for (const [world, table_id] of [
    ['theirs', 4],
    ['ours', 5],
  ] as const) {
    const platform = worlds.of(`world=${world}`)
    const token = signIn(platform, TEST_USER.user)
    const goods = { sid: 7, table_id, goods_id: 57, sign: '+', num: 1 }
    expect((await ask(platform, 'user.store.table/cart', { token, body: goods })).code).toBe(1)
  }
  expect(JSON.parse(await heard)).toMatchObject({ type: 'update_cart', table_id: 5 })
  phone.terminate()
  server.close()
})
