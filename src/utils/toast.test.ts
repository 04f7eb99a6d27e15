import { expect, it, vi } from 'vitest'
import { showModal } from './toast'

const signOff = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', () => ({ registerOverlay: () => signOff }))

const button = (text: string) =>
  vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === text)
    if (!found) throw new Error(`no button ${text}`)
    return found
  })

it('asks one question after the other, each with its own answer', async () => {
  const answers = [
    showModal({ content: '取消订单吗?', showCancel: true, cancelText: '不取消' }),
    showModal({ content: '商家已打烊', confirmText: '知道了' }),
  ]
  ;(await button('不取消')).click()
  ;(await button('知道了')).click()
  expect(await Promise.all(answers)).toEqual([false, true])
  expect(signOff).toHaveBeenCalledTimes(2)
})
