/*
 * Checks the two ways in which fetching a store can fail. A lost connection leaves the page open
 * with an obstacle and can be tried again, while a refusal by the server is explained in a dialog
 * and closes the page.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { closePage } from '@/platform/pages'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../server/testing'
import { useStore } from './useStore'

const page = vi.hoisted(() => ({}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, closePage: vi.fn() }))
vi.mock('@/utils/toast')

function openStore(sid: string) {
  // No `fail` is passed, so the store has to explain itself and close its page. `run` may return
  // undefined, hence the check below.
  const store = effectScope().run(() => useStore({ query: { sid }, onRecord: () => {} }))
  if (!store) throw new Error('There is no store')
  return store
}

it('waits for a lost connection, and is left only for what the server refuses', async () => {
  const { answer } = startTestPlatform()
  // Only the first request is rejected, with the error `fetch` gives for a broken connection; the
  // later ones reach the test server.
  vi.mocked(httpRequest).mockRejectedValueOnce(new TypeError('Failed to fetch')).mockImplementation(answer)
  vi.spyOn(console, 'warn').mockReturnValue()
  const store = openStore('7')
  await store.getStoreInfo()
  expect(store.obstacle.value).toBe('failed')
  expect(showModal).not.toHaveBeenCalled()
  // The same store object is asked again: once the record is there, the obstacle goes.
  await store.getStoreInfo()
  expect(store.obstacle.value).toBeUndefined()

  // The server answers this one with a refusal, so the dialog appears a single time over the whole
  // test, and the lost connection has added none.
  await openStore('999').getStoreInfo()
  expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual(['店铺不存在或已下线'])
  expect(closePage).toHaveBeenCalledOnce()
})
