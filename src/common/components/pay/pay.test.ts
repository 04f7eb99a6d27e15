import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import type { ServicePayment } from '@/api/pay-type'
import type { Id } from '@/api/wire'
import { getPaymentProviders, requestPayment } from '@/platform/payment'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import ComPay from './pay.vue'

vi.mock('@/platform/page-hooks', () => ({ usePage: () => ({ root: ref(null), modals: ref(0) }) }))
vi.mock('@/platform/payment', () => ({
  PAYMENT_OK: 'requestPayment:ok',
  getPaymentProviders: vi.fn(),
  requestPayment: vi.fn(),
}))
vi.mock('@/utils/route', async original => ({
  ...(await original<typeof import('@/utils/route')>()),
  navPage: vi.fn(),
}))
vi.mock('@/utils/toast', () => ({
  showToast: vi.fn(),
  showModal: vi.fn(),
  showLoading: vi.fn(),
  closeLoading: vi.fn(),
}))

const wechat = { timeStamp: '1', nonceStr: 'n', package: 'prepay_id=1', signType: 'MD5', paySign: 's' }
const payTypeList = [1, 2, 3, 10, 4].map(id => ({ id, name: `类型${id}`, img_url: '' }))
let unmount: () => void

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(getPaymentProviders).mockReturnValue(['alipay', 'wxpay'])
  vi.mocked(requestPayment).mockResolvedValue('requestPayment:ok')
  vi.mocked(showModal).mockResolvedValue(true)
})
afterEach(() => unmount())

async function openSheet(submit: (payId: Id) => unknown = () => {}) {
  const sheet = ref<InstanceType<typeof ComPay>>()
  const succeeded: string[] = []
  const host = document.body.appendChild(document.createElement('div'))
  const app = createApp(() =>
    h(ComPay, {
      ref: sheet,
      payTypeList,
      money: 168,
      onSubmitAndPay: submit,
      onSuccess: (orderNumber: string) => succeeded.push(orderNumber),
    }),
  )
  app.mount(host)
  unmount = () => {
    app.unmount()
    document.body.replaceChildren()
  }
  sheet.value?.open()
  await nextTick()
  const payAction = (payment: ServicePayment) => sheet.value?.payAction(payment)
  return { payAction, succeeded }
}

async function choose(id: number) {
  document.querySelector<HTMLElement>(`[aria-label="类型${id}"]`)?.click()
  await nextTick()
}
const submitButton = () => document.querySelector<HTMLElement>('.service-pay__submit')

it('asks for a pay type before it submits', async () => {
  const submit = vi.fn()
  await openSheet(submit)
  submitButton()?.click()
  expect(showToast).toHaveBeenCalledWith({ title: '请选择支付方式' })
  await choose(2)
  submitButton()?.click()
  expect(submit.mock.calls).toEqual([[2]])
})

it("gives the provider's data to the type that was submitted, and submits once", async () => {
  let answer = () => {}
  const submit = vi.fn(
    () =>
      new Promise<void>(resolve => {
        answer = resolve
      }),
  )
  const { payAction } = await openSheet(submit)
  await choose(2)
  submitButton()?.click()
  await nextTick()
  await choose(1)
  submitButton()?.click()
  answer()
  await payAction({ order_sn: 'SN1', pay_params: { params: 'alipay-order' } })
  expect(submit).toHaveBeenCalledTimes(1)
  expect(requestPayment).toHaveBeenCalledExactlyOnceWith({ provider: 'alipay', orderInfo: 'alipay-order' })
})

const failure = () => Promise.reject(new Error('用户取消'))
it.each<[string, number, ServicePayment['pay_params'], (() => Promise<string>) | null, string[], string[]]>([
  ['WeChat', 1, { params: wechat }, null, ['支付成功'], ['SN1']],
  ['WeChat with another message', 1, { params: wechat }, async () => 'unknown', ['支付失败'], []],
  ['WeChat without its data', 1, {}, null, ['支付失败'], []],
  ['Alipay', 2, { params: 'order' }, null, ['支付成功'], ['SN1']],
  ['Alipay, left by the user', 2, { params: 'order' }, failure, ['用户取消'], []],
  ['a submit that has settled the order', 3, undefined, null, ['支付成功'], ['SN1']],
  ["Touch 'n Go", 10, { url: 'https://tng.example/?a=1' }, null, [], ['TngBack']],
  ['an unknown type', 4, undefined, null, [], []],
])('completes %s', async (_, id, pay_params, provider, dialogs, events) => {
  if (provider) vi.mocked(requestPayment).mockImplementation(provider)
  const { payAction, succeeded } = await openSheet()
  await choose(id)
  submitButton()?.click()
  await payAction({ order_sn: 'SN1', pay_params })
  expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual(dialogs)
  expect(succeeded).toEqual(events)
  expect(vi.mocked(navPage).mock.calls).toEqual(
    id === 10
      ? [['/system-page/webview/webview?url=https%3A%2F%2Ftng.example%2F%3Fa%3D1&title=TNG支付']]
      : [],
  )
})
