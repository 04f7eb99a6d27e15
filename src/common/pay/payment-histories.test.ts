import { expect, it, vi } from 'vitest'
import { createApp, h, type SetupContext, toRef } from 'vue'
import { forgetUnderWay } from '@/base/sent'
import PageView from '@/components/page-stack/PageView.vue'
import type { HttpRequest } from '@/platform/http'
import {
  currentPage,
  handleBackKey,
  type OpenPage,
  openPages,
  preloadPages,
  reLaunch,
} from '@/platform/pages'
import { NoPayment } from '@/platform/payment'
import { navPage } from '@/utils/route'
import { setTokenToCache } from '@/utils/user-cache'
import { FORM, HOME, ORDERS, pages, WEB } from './played-pages'
import { beginWorld, FAULTS, isPaid, LINES, WAYS, wait, world } from './played-payments'

// Random short histories of purchases, on a line that fails now and then: the real code between a platform, wallets
// and a user that are played here. Whatever breaks a rule about money is told with a short history that does.
// HISTORIES=1500 SEED=7 LINE=table looks further.
const { HISTORIES = 30, SEED = 1, LINE = '' } = process.env
const LIMIT = Number(HISTORIES) * 10_000

vi.mock('@/platform/http', () => ({ httpRequest: (request: HttpRequest) => world.answer(request) }))
vi.mock('@/platform/page-files', () => ({ pageFile: (path: string) => async () => pages[path] }))
vi.mock('@/platform/payment', async original => ({
  ...(await original<object>()),
  getPaymentProviders: () => ['alipay'],
  requestPayment: ({ orderInfo }: { orderInfo: string }) => world.openWallet(orderInfo),
}))
vi.mock('vant', () => ({
  showToast: (toast: { message: string; duration: number }) => world.showToast(toast),
}))
// Pages and sheets without their looks, which take most of the time
vi.mock('@/state/default-skin', () => ({ defaultSkin: [] }))
vi.mock('@/components/page-stack/PageNotices.vue', () => ({ default: {} }))
vi.mock('@/components/page/CustomPage.vue', () => ({ default: { template: '<slot />' } }))
vi.mock('@/components/bottom-modal/BottomModal.vue', async () => {
  const { usePopup } = await import('@/base/usePopup')
  const setup = (props: { modelValue: boolean }, { emit }: SetupContext) =>
    usePopup(toRef(props, 'modelValue'), () => emit('close'))
  return { default: { props: ['modelValue'], setup, template: '<slot v-if="modelValue" />' } }
})
vi.mock('./components/PayMethods.vue', () => {
  const buttons = '<button v-for="{ value } in rows" :class="value" @click="$emit(`pay`, value)" />'
  return { default: { props: ['fee', 'rows'], template: `<b>{{ fee }}</b>${buttons}` } }
})

const question = () => currentPage()?.questions.value[0]
const onPage = (selector: string) =>
  document.querySelector<HTMLElement>(`.page:not(.page--covered) ${selector}`)

/** What the screen says is read before anything else is done. */
async function read() {
  await wait(Math.max(0, world.toastEnd - Date.now()))
  const told = question()
  if (!told || told.showCancel) return
  world.hear(told.content)
  told.answer(true)
  await wait(100)
  await read()
}
async function tap(selector: string) {
  await read()
  const button = onPage(selector)
  if (!button || question() || onPage('.template-loading') || button.closest('.page--waiting')) return
  world.view.price = Number(onPage('b')?.textContent)
  world.view.isListed = currentPage()?.path === ORDERS
  button.click()
}
/** An item from its form, or an unpaid order from the list */
async function buy(item: string, way: string) {
  if (onPage('b')) await handleBackKey()
  for (let press = 0; press < 4 && !onPage(`.${item}`) && currentPage()?.path !== HOME; press++) {
    await handleBackKey()
    await wait(100)
  }
  if (currentPage()?.path === HOME) navPage(item === 'listed' ? `/${ORDERS}` : `/${FORM}?pid=${item}`)
  await wait(100)
  // A sheet that can't be closed yet covers the page.
  if (onPage('b')) return
  await tap(`.${item}`)
  await wait(900)
  await tap(`.${way}`)
}
async function leaveWallet(error?: Error) {
  world.wallet?.end(error)
  Object.assign(world, { wallet: undefined, isInWallet: false })
  if (currentPage()?.path === WEB) await handleBackKey()
}
async function pay(delay = 0, error?: Error) {
  const { charge } = world.wallet ?? {}
  if (!charge || isPaid(charge.order)) return leaveWallet(new Error('订单已过期或已支付'))
  world.take(charge, delay)
  await leaveWallet(error)
}
function reply(isYes: boolean) {
  if (isYes && question()?.confirmText !== '查看订单') world.view.yeses++
  question()?.answer(isYes)
}
/** The phone ends the app: nothing that it waited for comes, and only the device's memory is left. */
async function restart() {
  const kept = { ...localStorage }
  world.muteWallet()
  vi.useFakeTimers()
  // What the pages do as they go never happened: no answer wakes them, and the device forgets it.
  for (const page of openPages.value) page.questions.value = []
  await reLaunch(HOME)
  await wait(0)
  vi.useFakeTimers()
  localStorage.clear()
  Object.assign(localStorage, kept)
  forgetUnderWay()
}

type Steps = Record<string, () => unknown>
const ANYWHERE: Steps = { 'wait 2 min': () => wait(120_000), 'the app ends': restart }
const IN_WALLET: Steps = {
  ...ANYWHERE,
  pay: () => pay(),
  'pay, heard late': () => pay(60_000),
  'pay, told that it failed': () => pay(60_000, new Error('支付失败')),
  cancel: () => leaveWallet(new NoPayment('用户中途取消')),
  'look away': () => Object.assign(world, { isInWallet: false }),
}
const ASKED: Steps = { ...ANYWHERE, yes: () => reply(true), no: () => reply(false) }
const IN_APP: Steps = {
  ...ANYWHERE,
  'back to the wallet': () => Object.assign(world, { isInWallet: Boolean(world.wallet) }),
  'go back': () => currentPage()?.path !== HOME && handleBackKey(),
}
const ON_SHEET: Steps = {}
for (const way in WAYS) {
  ON_SHEET[`by ${way}`] = () => tap(`.${way}`)
  for (const item of ['A', 'B', 'listed']) IN_APP[`buy ${item} by ${way}`] = () => buy(item, way)
}
/** What the user can do now */
function options() {
  if (world.isInWallet) return IN_WALLET
  if (question()?.showCancel) return ASKED
  return onPage('b') ? { ...IN_APP, ...ON_SHEET } : IN_APP
}
/** After anything else a question has its reason. */
const SMOOTH = /^(pay|cancel|yes|no|go back|wait.*|.*credit|.*alipay)$/

/** Answers whether it leads to a question. */
async function go(act: string) {
  if (FAULTS.includes(act)) world.fault = act
  const step = options()[act]
  if (!step) return false
  if (!world.isInWallet && act !== 'the app ends') await read()
  const asked = question()
  await step()
  await wait(900)
  return question()?.showCancel && question() !== asked
}
/** What a history breaks. After it buying, paying and a yes lead to something paid, or to the page that tells. */
async function walk(line: string, history: Iterable<string>) {
  vi.setSystemTime(1_750_000_000_000)
  localStorage.clear()
  await restart()
  setTokenToCache('t1')
  beginWorld(LINES[line] ?? {})
  let isSmooth = true
  for (const act of history) {
    isSmooth &&= SMOOTH.test(act)
    if ((await go(act)) && isSmooth) world.broken.add('asks without a reason')
  }
  world.fault = ''
  await wait(5000)
  await read()
  world.isOver = false
  for (let step = 0; step < 6 && !world.isOver; step++) {
    // A sheet may still wait for a wallet: then it is opened anew.
    const acts = ['pay', 'yes', step % 2 ? '' : 'by credit', 'buy A by credit']
    await go(acts.find(act => act in options()) ?? '')
    await wait(5000)
    await read()
  }
  if (!world.isOver) world.broken.add('leads nowhere')
  return world.broken
}

let dice = Number(SEED)
function pick<T>(list: T[]) {
  dice = (dice * 48271) % 2147483647
  return list[dice % list.length] as T
}
/** Each step is one that can be done when its turn comes. */
function* invent(history: string[]) {
  while (history.length < 12) {
    const act = pick(pick([0, 0, 0, 0, 0, 0, 0, 1]) ? FAULTS : Object.keys(options()))
    history.push(act)
    yield act
  }
}
async function shorten(line: string, history: string[], rule: string): Promise<string[]> {
  for (const index of history.keys()) {
    const shorter = history.toSpliced(index, 1)
    if ((await walk(line, shorter)).has(rule)) return shorten(line, shorter, rule)
  }
  return history
}

it('takes no money unasked, and leads on, whatever happens', { timeout: LIMIT }, async () => {
  // Failures are played here; a spy would keep all that is logged of them.
  for (const level of ['log', 'warn', 'error'] as const) console[level] = () => {}
  await preloadPages(Object.keys(pages))
  vi.useFakeTimers()
  const drawPage = (page: OpenPage) =>
    h(PageView, { page, key: page.id, covered: page !== currentPage(), first: false })
  createApp(() => openPages.value.map(drawPage)).mount(document.body)
  // Vue waits so long for its developer tools, and keeps what they would want to know.
  await wait(3000)
  const found: Record<string, string> = {}
  for (const line of Object.keys(LINES).filter(name => name.includes(LINE)))
    for (let run = 0; run < Number(HISTORIES); run++) {
      const history: string[] = []
      for (const rule of await walk(line, invent(history)))
        found[`${line}: ${rule}`] ??= (await shorten(line, history, rule)).join(', ')
    }
  expect(found).toEqual({})
})
