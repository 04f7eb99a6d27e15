import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { connectSocket, type SocketHandlers } from '@/platform/socket'
import { useLockerLine } from './useLockerLine'

vi.mock('@/platform/socket')

const lines: { handlers: SocketHandlers; sent: string[] }[] = []
beforeEach(() => {
  vi.useFakeTimers()
  lines.length = 0
  vi.mocked(connectSocket).mockImplementation((_, handlers) => {
    const sent: string[] = []
    lines.push({ handlers, sent })
    return { send: text => sent.push(text) > 0, close: () => handlers.close?.() }
  })
})
afterEach(() => vi.useRealTimers())

const openLine = () => useLockerLine({ url: 'ws://x', isOpened: text => text === 'open' })

it('sends once the line stands, and takes only a reply to what was sent', async () => {
  const line = openLine()
  const answer = line.open('door 3')
  await vi.advanceTimersByTimeAsync(0)
  expect(lines[0]?.sent).toEqual([])
  lines[0]?.handlers.open?.()
  expect(lines[0]?.sent).toEqual(['door 3'])
  lines[0]?.handlers.message?.('busy')
  expect(line.isOpening.value).toBe(true)
  lines[0]?.handlers.message?.('open')
  expect(await answer).toBe('opened')
})

it('takes no late reply to an earlier opening for its own', async () => {
  const line = openLine()
  const first = line.open('door 3')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await first).toBe('silent')
  line.disconnect()

  const second = line.open('door 3')
  await vi.advanceTimersByTimeAsync(0)
  lines[0]?.handlers.message?.('open')
  lines[0]?.handlers.close?.()
  expect(line.isOpening.value).toBe(true)
  lines[1]?.handlers.close?.()
  expect(await second).toBe('lost')
})
