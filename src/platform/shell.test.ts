/*
 * Runs the shell, the page stack and the payment code together on a make-believe phone. The mocked
 * app plugin stores the listeners that `connectShell` registers in `phone`; through them the tests
 * press the back key and the Stripe mock calls the app by its address. So `connectShell` must have
 * run before either happens. Time is faked, since the pauses between presses decide what a press
 * does.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getCurrentPages, navigateTo, registerOverlay, reLaunch } from './pages'
import { PAYMENT_OK, requestPayment } from './payment'
import { connectShell } from './shell'

/**
 * Hoisted, because the mock factories below are moved above the imports and need it there.
 */
const phone = vi.hoisted(() => ({
  platform: 'android',
  press: () => {},
  open: (_: { url: string }) => {},
  exitApp: vi.fn(),
}))
vi.mock('./page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@capacitor/core', () => ({
  Capacitor: {
    isNativePlatform: () => true,
    getPlatform: () => phone.platform,
    isPluginAvailable: () => false,
  },
  registerPlugin: () => ({}),
}))
/** The user confirms in a wallet: the sheet stays open until the address comes back that it was made with. */
vi.mock('@capacitor-community/stripe', () => {
  let wayBack = ''
  let finish = (_: { paymentResult: string }) => {}
  return {
    PaymentSheetEventsEnum: { Completed: 'completed' },
    Stripe: {
      initialize: async () => {},
      createPaymentSheet: async ({ returnURL }: { returnURL: string }) => {
        wayBack = `${returnURL}?redirect_status=succeeded`
      },
      presentPaymentSheet: () =>
        new Promise(resolve => {
          finish = resolve
          // This address neither starts with `https:` nor carries `sorvikPaySuccess`, so the shell
          // passes it to `returnToStripe`, which calls `handleURLCallback` below.
          phone.open({ url: wayBack })
        }),
      handleURLCallback: async ({ url }: { url: string }) => {
        if (url === wayBack) finish({ paymentResult: 'completed' })
      },
    },
  }
})
vi.mock('@capacitor/splash-screen', () => ({ SplashScreen: { hide: async () => {} } }))
vi.mock('@capacitor/app', () => ({
  App: {
    addListener: (name: string, listener: () => void) => {
      if (name === 'backButton') phone.press = listener
      if (name === 'appUrlOpen') phone.open = listener
    },
    exitApp: phone.exitApp,
  },
}))

beforeEach(async () => {
  vi.useFakeTimers()
  await reLaunch('/pages/index/index')
})
afterEach(() => vi.useRealTimers())

it('takes two quick presses of the back key as one step, and two slow ones as two', async () => {
  await connectShell(() => {})
  await navigateTo('/tngRecharge/index')
  const close = vi.fn()
  registerOverlay(close)
  const steps: [sheets: number, pages: number, exits: number][] = []
  // The presses fall at 0, 100, 700, 800 and 1400 ms. Those at 100 and 800 come within 300 ms of
  // the one before and are dropped; the others close the overlay, leave the page and exit the app.
  for (const pause of [100, 600, 100, 600, 100]) {
    phone.press()
    await vi.advanceTimersByTimeAsync(pause)
    steps.push([close.mock.calls.length, getCurrentPages().length, phone.exitApp.mock.calls.length])
  }
  expect(steps).toEqual([
    [1, 2, 0],
    [1, 2, 0],
    [1, 1, 0],
    [1, 1, 0],
    [1, 1, 1],
  ])
})

it('ends a payment on an iPhone once the wallet has sent the user back, and opens no page', async () => {
  // On another platform `returnToStripe` does nothing, and the payment would never settle.
  phone.platform = 'ios'
  const openWebAddress = vi.fn()
  await connectShell(openWebAddress)
  const payment = requestPayment({
    provider: 'stripe',
    client_secret: 'pi_1_secret',
    publishKey: 'pk',
    merchantName: 'Velnora',
  })
  await expect(payment).resolves.toBe(PAYMENT_OK)
  expect(openWebAddress).not.toHaveBeenCalled()
})
