/*
 * Drives the line to the lockers over a fake socket and a fake clock. Each connectSocket call adds
 * an entry to lines, through which a test plays the locker's side and reads what was sent.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { connectSocket, type SocketHandlers } from '@/platform/socket'
import { useLockerLine } from './useLockerLine'

vi.mock('@/platform/socket')
vi.mock('@/utils/toast')

const lines: { handlers: SocketHandlers; sent: string[] }[] = []
beforeEach(() => {
  vi.useFakeTimers()
  lines.length = 0
  vi.mocked(connectSocket).mockImplementation((_, handlers) => {
    const sent: string[] = []
    lines.push({ handlers, sent })
    // push returns the new length, so a send here succeeds every time. close calls the handler at
    // once, while disconnect is still running.
    return { send: text => sent.push(text) > 0, close: () => handlers.close?.() }
  })
})
afterEach(() => vi.useRealTimers())

const openLine = () => useLockerLine({ url: 'ws://x', isOpened: text => text === 'open' })

it('sends once the line stands, and takes only a reply to what was sent, however late', async () => {
  const line = openLine()
  const answer = line.open('door 3')
  await vi.advanceTimersByTimeAsync(50_000)
  expect(lines[0]?.sent).toEqual([])
  lines[0]?.handlers.open?.()
  expect(lines[0]?.sent).toEqual(['door 3'])
  await vi.advanceTimersByTimeAsync(300_000)
  lines[0]?.handlers.message?.('busy')
  lines[0]?.handlers.message?.('open')
  expect(await answer).toBe('opened')
})

it('takes no late reply to an earlier opening for its own', async () => {
  const line = openLine()
  const first = line.open('door 3')
  line.disconnect()
  expect(await first).toBe('left')

  const second = line.open('door 4')
  // disconnect gave up lines[0], so neither its reply nor its close may settle the second opening.
  // The loss of lines[1] does.
  lines[0]?.handlers.message?.('open')
  lines[0]?.handlers.close?.()
  lines[1]?.handlers.close?.()
  expect(await second).toBe('lost')
})

it('is content with a sent message where nobody listens for the door', async () => {
  const line = useLockerLine({ url: 'ws://x' })
  line.connect()
  const answer = line.open('door 3')
  lines[0]?.handlers.open?.()
  // A count of one shows that open waited for the line already being connected.
  expect([await answer, lines.length, lines[0]?.sent]).toEqual(['opened', 1, ['door 3']])
})
