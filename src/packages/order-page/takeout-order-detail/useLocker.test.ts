/*
 * Runs the locker's composable against a faked socket and faked page hooks, on a clock that the
 * tests move. Each connection lands in `lines` with its handlers, so a test plays the server by
 * calling them and reads from `send` what went out. `open` has to come first, since it shows the
 * page and opens the connection; `ask` then carries the request up to the unlock message. The
 * cases cover the wait for the door, the ways it ends without an opening, and a connection that
 * was replaced.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getChannelApi, type StoreOrderDetail } from '@/api/order'
import { connectSocket, type SocketHandlers } from '@/platform/socket'
import { showLoading, showModal, showToast } from '@/utils/toast'
import { useLocker } from './useLocker'

/**
 * `vi.mock` is lifted above the imports, so the object that its factory fills has to be lifted
 * with it.
 */
const { hooks } = vi.hoisted(() => ({ hooks: { show: () => {}, hide: () => {} } }))
vi.mock('@/api/order')
vi.mock('@/utils/toast')
vi.mock('@/base/useOwnPage')
vi.mock('@/platform/socket')
vi.mock('@/platform/page-hooks', () => ({
  onShow: (hook: () => void) => {
    hooks.show = hook
  },
  onHide: (hook: () => void) => {
    hooks.hide = hook
  },
  onUnload: () => {},
}))

const lines: { handlers: SocketHandlers; send: (text: string) => boolean }[] = []
/**
 * The newest connection unless an index says otherwise; `line(0)` is the first one of the test.
 */
const line = (index = -1) => {
  const found = lines.at(index)
  if (!found) throw new Error('no connection')
  return found
}
const detail: StoreOrderDetail = {
  order: { id: 12, ordersn: 'a', serial_sn: '1', status: 4, is_pay: 1, order_type: 1, lock_status: 1 },
  store: { id: 1, title: '店', telephone: '1', address: '', logo: '' },
}
const reload = vi.fn()
const endWait = vi.fn()
let scope = effectScope()

function open() {
  const locker = scope.run(() => useLocker(() => detail, reload))
  if (!locker) throw new Error('no scope')
  hooks.show()
  line().handlers.open?.()
  return locker
}

/** Up to the message to the locker */
async function ask(locker: ReturnType<typeof open>) {
  locker.openLock()
  // Lets the consent and the channel lookup settle without any time passing.
  await vi.advanceTimersByTimeAsync(0)
}

beforeEach(() => {
  vi.useFakeTimers()
  // Has to come before the answers set below, which it would wipe.
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  lines.length = 0
  scope = effectScope()
  vi.mocked(connectSocket).mockImplementation((_, handlers) => {
    const send = vi.fn(() => true)
    lines.push({ handlers, send })
    // A close from this side is reported through the same handler as one from the server, before
    // `close` returns.
    return { send, close: () => handlers.close?.() }
  })
  vi.mocked(showModal).mockResolvedValue(true)
  vi.mocked(showLoading).mockReturnValue(endWait)
  vi.mocked(getChannelApi).mockResolvedValue({
    data: { order_sn: 's', channel_id: 2, device_sn: 'd', lock_id: 1, channel: 3, ccid: 4, panelId: 5 },
  })
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it('says that the door is open only when the locker says so', async () => {
  const locker = open()
  // An opening that nobody here asked for must not be announced.
  line().handlers.message?.('open_lock_success')
  expect(showToast).not.toHaveBeenCalled()

  await ask(locker)
  const text =
    '{"userClient":"user","type":"unlockChannel","method":"order_sn","ccid":4,"lock_id":1,"channel":3,"panelId":5,"order_sn":"s","channel_id":2,"device_sn":"d"}'
  expect(line().send).toHaveBeenCalledExactlyOnceWith(text)
  // However late it opens
  await vi.advanceTimersByTimeAsync(90_000)
  // After 90 seconds without an answer the wait still stands: no end of the loading sign, and no
  // question about the door.
  expect([endWait.mock.calls.length, locker.asksForDoor.value]).toEqual([0, false])
  line().handlers.message?.('{"type":"open_lock_success"}')
  await vi.advanceTimersByTimeAsync(0)
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '开柜成功' })
  expect([endWait.mock.calls.length, locker.asksForDoor.value]).toEqual([1, true])

  // The second try sends the text kept from the first one, without another consent or channel
  // lookup.
  locker.sendOpenLockCommand()
  expect(line().send).toHaveBeenLastCalledWith(text)
  line().handlers.message?.('open_lock_success')
  locker.handleDoorOpen()
  // The reload is due 1000 ms after the door was confirmed: nothing at 999, one call at the next.
  vi.advanceTimersByTime(999)
  expect(reload).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(reload).toHaveBeenCalledOnce()
})

it.each([
  ['the connection ends', () => line().handlers.close?.()],
  ['the page is left', () => hooks.hide()],
])('ends the wait when %s', async (_, happen) => {
  const locker = open()
  await ask(locker)
  happen()
  await vi.advanceTimersByTimeAsync(0)
  expect(endWait).toHaveBeenCalledOnce()
  expect(showToast).not.toHaveBeenCalledWith({ title: '开柜成功' })
})

it('sends nothing when the server names no door', async () => {
  // The lookup fails before there is a text to send, so no wait begins and the connection stays
  // up.
  vi.mocked(getChannelApi).mockRejectedValue({ code: 0, msg: '订单不在取餐柜中', data: [] })
  const locker = open()
  await ask(locker)
  expect(line().send).not.toHaveBeenCalled()
  expect([vi.mocked(showLoading).mock.calls.length, locker.connected.value]).toEqual([0, true])
})

it('is not confused by the end of an older connection', () => {
  const locker = open()
  locker.reconnect()
  line().handlers.open?.()
  // The first connection reports its end only after the second is open; that late close must not
  // mark the new one as lost.
  line(0).handlers.close?.()
  expect(locker.connected.value).toBe(true)
  expect(showModal).not.toHaveBeenCalled()
})
