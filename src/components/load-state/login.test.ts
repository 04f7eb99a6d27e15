/*
 * Follows a load that fails for want of a login, from the prompt to the drawn data. `useLoad`
 * holds the state, `PageState` draws it, and the page's show hooks are called by hand to play the
 * user's returns.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { useLoad } from '@/base/usePageData'
import { pageKey } from '@/platform/page-hooks'
import { callHooks, currentPage, reLaunch } from '@/platform/pages'
import { ApiError } from '@/utils/request'
import { setTokenToCache } from '@/utils/user-cache'
import PageState from './PageState.vue'

vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))

it('loads what asked for the login once the user is back with one', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await reLaunch('plugin-page/equityCard/index')
  const page = currentPage()
  if (!page) throw new Error('no page')
  // Only the first call is refused; a later one brings the data.
  const ask = vi.fn(async () => '企业卡').mockRejectedValueOnce(new ApiError({ code: 0, msg: '请重新登录' }))
  const cards = useLoad(ask, '[cards]')
  await cards.load()

  const root = document.createElement('div')
  const app = createApp(() =>
    h(PageState<string>, { of: cards }, { default: ({ data }: { data: string }) => data }),
  )
  // Mounted outside the page stack, the component gets its page from here.
  app.provide(pageKey, page).mount(root)
  callHooks(page, 'show', 'return')
  await vi.waitFor(() => expect(root.textContent).toContain('去登录'))
  // A return without a token must not ask again.
  expect(ask).toHaveBeenCalledTimes(1)

  setTokenToCache('new')
  callHooks(page, 'show', 'return')
  await vi.waitFor(() => expect(root.textContent).toBe('企业卡'))
  app.unmount()
})
