/*
 * Checks which socket messages count as a change by someone else at the table, and how the
 * connection is kept up. The socket and the page hooks are mocked, so the test itself opens and
 * drops connections, shows and hides the page, and counts attempts by the length of `lines`.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { connectSocket, type SocketHandlers } from '@/platform/socket'
import { isOthersChange, useTableSocket } from './useTableSocket'

/**
 * vi.mock factories are lifted above the imports, so the object they fill must be hoisted as well.
 */
const page = vi.hoisted(() => ({ show: () => {}, hide: () => {} }))
vi.mock('@/platform/socket')
vi.mock('@/platform/page-hooks', () => ({
  onShow: (hook: () => void) => Object.assign(page, { show: hook }),
  onHide: (hook: () => void) => Object.assign(page, { hide: hook }),
}))

afterEach(() => vi.useRealTimers())

const update = (fields: object) => JSON.stringify({ type: 'update_cart', ...fields })
// Ids match as text or number, and text that is not valid JSON yields false instead of throwing.
it.each([
  ['another phone at the table', update({ current_cart_id: '12', table_id: '5' }), true],
  ['this phone itself', update({ current_cart_id: 9, table_id: 5 }), false],
  ['another table', update({ current_cart_id: 12, table_id: 6 }), false],
  ['a keep-alive text', 'ping', false],
  ['a frame that was cut off', '{"type":"update_cart","ta', false],
])('hears of %s', (_, text, isOthers) => {
  expect(isOthersChange(text, { tableId: 5, cartId: 9 })).toBe(isOthers)
})

it('looks for a lost table ever more seldom, only while it is looked at, and loads the cart once it is back', async () => {
  vi.useFakeTimers()
  const lines: SocketHandlers[] = []
  vi.mocked(connectSocket).mockImplementation((_, handlers) => {
    lines.push(handlers)
    return { send: () => true, close: () => handlers.close?.() }
  })
  const [load, onChange] = [vi.fn(), vi.fn()]
  const scope = effectScope()
  scope.run(() => useTableSocket({ tableId: () => 5, cartId: () => 9, load, onChange }))
  page.show()
  lines.at(-1)?.open?.()
  expect(load).toHaveBeenCalledOnce()

  const pauses: number[] = []
  for (let loss = 0; loss < 7; loss++) {
    const [tries, lostAt] = [lines.length, Date.now()]
    lines.at(-1)?.close?.()
    // No connection opens between these losses, so the pauses go on growing until they stay at 30
    // seconds.
    while (lines.length === tries) await vi.advanceTimersByTimeAsync(500)
    pauses.push((Date.now() - lostAt) / 1000)
  }
  expect(pauses).toEqual([1, 2, 4, 8, 15, 30, 30])

  lines.at(-1)?.open?.()
  expect(load).toHaveBeenCalledTimes(2)
  // The first connection has been replaced: its message neither loads nor reports, while the same
  // text on the newest does both.
  lines[0]?.message?.(update({ current_cart_id: 12, table_id: 5 }))
  expect([load.mock.calls.length, onChange.mock.calls.length]).toEqual([2, 0])
  lines.at(-1)?.message?.(update({ current_cart_id: 12, table_id: 5 }))
  expect([load.mock.calls.length, onChange.mock.calls.length]).toEqual([3, 1])

  lines.at(-1)?.close?.()
  page.hide()
  const tries = lines.length
  // A minute is twice the longest pause, so a retry still running behind the hidden page would
  // show up here.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(lines).toHaveLength(tries)
  page.show()
  expect(lines).toHaveLength(tries + 1)
  scope.stop()
})
