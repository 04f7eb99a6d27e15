/*
 * Mounts the real page stack and answers two questions, asked at once on the same page, by
 * clicking their buttons, to show that each promise gets its own answer.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import PageStack from '@/components/page-stack/PageStack.vue'
// Fetched before the clock of the test runs
import '@/packages/system-page/agreement/index.vue'
import { reLaunch } from '@/platform/pages'
import { showModal } from './toast'

vi.mock('@/platform/http', () => ({
  httpRequest: async () => ({ status: 200, body: { code: 1, data: { value: '<p>协议</p>' } } }),
}))

/**
 * Throwing makes waitFor look again until the button is rendered.
 */
const button = (text: string) =>
  vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === text)
    if (!found) throw new Error(`no button ${text}`)
    return found
  })

beforeEach(async () => {
  // showModal asks on the current page; without one it answers false at once.
  await reLaunch('system-page/agreement/index')
  createApp(PageStack).mount(document.body)
})

it('asks one question after the other, each with its own answer', async () => {
  const answers = [
    showModal({ content: '取消订单吗?', showCancel: true, cancelText: '不取消' }),
    showModal({ content: '商家已打烊', confirmText: '知道了' }),
  ]
  ;(await button('不取消')).click()
  ;(await button('知道了')).click()
  expect(await Promise.all(answers)).toEqual([false, true])
})
