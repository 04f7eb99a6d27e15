/*
 * Mounts the stepper for one goods with a regular price of 16.9 and a special price of 13.9, taps
 * its specs button and waits until the dialog's total shows 13.90. The HTTP layer answers any
 * request with the same attributes, and the page hooks are replaced so that the component runs
 * without a real page.
 */
import { expect, it, vi } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
import { toGoodsItem } from '@/common/menu/goods'
import { httpRequest } from '@/platform/http'
import GoodsStepper from './GoodsStepper.vue'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ path: '', root: ref(document.body), modals: ref(0) }),
}))

it('prices a special offer in the specs dialog as the menu does', async () => {
  const attrs = [{ name: '辣度', label: ['微辣'] }]
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, data: { attrs } } })
  const row = {
    cid: 701,
    id: 57,
    title: '咸蛋鸡扒饭',
    thumb: '',
    total: -1,
    price: 16.9,
    bargain_price: 13.9,
    is_attrs: 1,
  }
  const store = { sid: 7, tableId: '', isRest: false }
  createApp(GoodsStepper, { goods: toGoodsItem(row), count: 0, store }).mount(
    document.body.appendChild(document.createElement('div')),
  )
  document.querySelector<HTMLElement>('.spec-button')?.click()
  await nextTick()
  // The attributes come through a promise, so the total is polled for; a single tick may be too
  // early.
  await vi.waitFor(() =>
    expect(document.querySelector('.spec-dialog__total')?.textContent).toContain('13.90'),
  )
})
