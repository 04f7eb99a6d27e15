import { Capacitor } from '@capacitor/core'
import { expect, it, vi } from 'vitest'
import { doubtOf } from '@/base/sent'
import { atProvider, payByAlipay, payByStripe, payByWechat } from './providers'

const { pay } = vi.hoisted(() => ({ pay: vi.fn() }))
vi.mock('@capacitor/core', async original => {
  const { Capacitor, ...core } = await original<typeof import('@capacitor/core')>()
  return {
    ...core,
    Capacitor: { ...Capacitor, isPluginAvailable: () => true },
    registerPlugin: () => ({ pay }),
  }
})
vi.mock('@capacitor-community/stripe', () => ({
  Stripe: { initialize: async () => {}, createPaymentSheet: pay },
  PaymentSheetEventsEnum: {},
}))

const wechat = { timeStamp: '1', nonceStr: 'n', package: 'p', signType: 's', paySign: 'p' }
const byAlipay = (orderInfo?: string) => () => payByAlipay(orderInfo)
const byWechat = () => payByWechat(wechat)
const byCard = () => payByStripe({ client_secret: 's', publishKey: 'p' })
const failure = (message: string, code?: string | number) => Object.assign(new Error(message), { code })

it.each<[string, typeof byWechat, Error, doubt: string]>([
  ['was cancelled', byAlipay('order'), failure('用户中途取消', '6001'), ''],
  ['was refused', byAlipay('order'), failure('订单支付失败', 4000), ''],
  ['never got there', byAlipay(), failure('支付失败'), ''],
  ['is still being worked on', byAlipay('order'), failure('正在处理中', '8000'), 'wallet'],
  ['lost its connection', byAlipay('order'), failure('网络连接出错', '6002'), 'wallet'],
  ['has an unknown end', byAlipay('order'), failure('支付结果未知', '6004'), 'wallet'],
  ['ended without a word of the provider', byAlipay('order'), failure('支付失败'), 'wallet'],
  ['was cancelled in WeChat', byWechat, failure('取消支付', -2), ''],
  ['failed in WeChat, which names no reason', byWechat, failure('支付失败', -1), 'wallet'],
  ['had no sheet for the card yet', byCard, failure('网络连接出错'), ''],
])('only a clear no tells that an order is unpaid: its payment %s', async (_, start, reason, doubt) => {
  const order = { id: 7, orderType: 'mealRedpacket' }
  localStorage.clear()
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  pay.mockRejectedValue(reason)
  await expect(atProvider(order, start)).rejects.toThrow(reason.message)
  expect(doubtOf(order)).toBe(doubt)
})
