/*
 * Opens a table from different page queries and checks what is remembered of the visit, which
 * message appears and whether the page closes. The platform's http, pages, hooks and toasts are
 * replaced, and requests go to a test platform or fail as if offline. A refused table is told and
 * closed, whereas a lost connection keeps the visit and can be recovered from.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { closePage } from '@/platform/pages'
import { showModal } from '@/utils/toast'
import { getTangshiCacheInfoData } from '@/utils/user-cache'
import { startTestPlatform } from '../../../../server/testing'
import { useTable } from './useTable'

/**
 * Mock factories are moved above the imports, so the page they share has to be hoisted as well.
 */
const page = vi.hoisted(() => ({ query: {}, reconnect: new Set<() => void>() }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, closePage: vi.fn() }))
// Showing the page runs its hook at once, while reconnect hooks are collected for a test to call
// by itself.
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => page.query,
  useView: () => ({ refreshing: {} }),
  onReconnect: (hook: () => void) => page.reconnect.add(hook),
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: string) => void) => hook('open'),
}))
vi.mock('@/utils/toast')

const none = { status: false, sid: 0, tableId: 0 }
// Each row gives the query, the message expected and the visit remembered. In the second row the
// code 7-4 wins over sid=9 and yields the numbers 7 and 4, while plain ids stay strings.
it.each([
  ['its ids', { sid: '7', table_id: '3' }, '', { status: true, sid: '7', tableId: '3' }],
  ['its code', { q: 'https://x.test/?code=7-4&sid=9' }, '', { status: true, sid: 7, tableId: 4 }],
  ['a text without a code', { q: 'https://x.test/?sid=7' }, '缺少必要参数', none],
  ['a store that is gone', { sid: '999', table_id: '3' }, '店铺不存在或已下线', none],
])('remembers the table opened by %s only when it could be shown', async (_, query, message, visit) => {
  vi.clearAllMocks()
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The query must be in place before the table is set up, since the mocked hooks hand out
  // whatever the page holds then.
  page.query = query
  const { store } = effectScope().run(() => useTable(() => {})) ?? {}
  await vi.waitFor(() => expect(store?.pending.value).toBe(false))
  expect(getTangshiCacheInfoData()).toEqual(visit)
  expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual(message ? [message] : [])
  // The page closes some time after the message, hence the wait.
  await vi.waitFor(() => expect(closePage).toHaveBeenCalledTimes(message ? 1 : 0))
})

it('stays at a table whose connection was lost, when it opens and after a search', async () => {
  vi.clearAllMocks()
  const { answer } = startTestPlatform()
  // A TypeError is what fetch rejects with when the network fails, as opposed to an answer that
  // refuses the table.
  const offline = async () => Promise.reject(new TypeError('Failed to fetch'))
  vi.mocked(httpRequest).mockImplementation(offline)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  page.query = { sid: '7', table_id: '3' }
  const table = effectScope().run(() => useTable(() => {}))
  if (!table) throw new Error('There is no table')
  const { store, menu, handleSearchEvent } = table
  await vi.waitFor(() => expect(store.state.value).toBe('failed'))

  vi.mocked(httpRequest).mockImplementation(answer)
  await store.load()
  await vi.waitFor(() => expect(menu.state.value).toBe('ready'))
  await handleSearchEvent('饭')
  // The connection goes after a successful search, so clearing the text fails on a menu that was
  // ready before.
  vi.mocked(httpRequest).mockImplementation(offline)
  await handleSearchEvent('')
  expect(menu.state.value).toBe('failed')
  expect([vi.mocked(showModal).mock.calls, vi.mocked(closePage).mock.calls]).toEqual([[], []])
  expect(getTangshiCacheInfoData()).toEqual({ status: true, sid: '7', tableId: '3' })

  vi.mocked(httpRequest).mockImplementation(answer)
  // Plays the return of the connection: the hooks alone must bring the menu back, without another
  // load or search.
  for (const hook of page.reconnect) hook()
  await vi.waitFor(() => expect(menu.state.value).toBe('ready'))
})
