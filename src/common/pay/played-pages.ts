/*
 * Mounts the app's own payment composables on bare pages, so that a test can press their buttons
 * against a played platform. The `pages` map at the end picks what a path shows by the traits of
 * `world.line`: a form places orders, the orders page pays or shows them, and the web page stands
 * for a wallet. Requests go through the app's own API functions and are answered from `world`,
 * which also records what the pages reveal. `world` is replaced for each history, so pages read it
 * while they are set up, not when the module loads.
 */
import { type Component, defineComponent, h, reactive, watch } from 'vue'
import { getHousewiferyOrderdetailApi, goPayApi, submitAndPay } from '@/api/household'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import OrderPayment from '@/common/checkout/components/OrderPayment.vue'
import type { PlacedOrder } from '@/common/checkout/order-kinds'
import { useOrderSubmit } from '@/common/checkout/useOrderSubmit'
import OrderDetails from '@/common/order/components/OrderDetails.vue'
import { isUnpaid } from '@/common/order/order-texts'
import BottomModal from '@/components/bottom-modal/BottomModal.vue'
import { onShow, usePageQuery } from '@/platform/page-hooks'
import request, { outgoing } from '@/utils/request'
import BillPayment from './components/BillPayment.vue'
import { PRICES, WAYS, world } from './played-payments'
import { useBillPayment, useOrderPayment } from './useBillPayment'
import type { PaySheet } from './usePaySheet'
import { useOrderPay, useServicePurchase } from './useServicePurchase'

// Pages that sell, with nothing on them but the buttons that cost money.

export const [HOME, FORM] = ['pages/index/index', 'user-info-page/becomeMember2/becomeMember2']
/**
 * WEB is the path that `payServiceOrder` opens for a TNG payment, so that wallet ends up on the
 * page below.
 */
export const [ORDERS, WEB] = ['ticket-page/ticket/orderList', 'system-page/webview/webview']

/**
 * The class is how the test finds a button: `.A` buys item A, `.credit` pays from the balance.
 */
const button = (name: string, onClick: () => unknown) => h('button', { class: name, onClick })
const drawItems = (buy: (pid: string) => unknown) =>
  Object.keys(PRICES).map(pid => button(pid, () => buy(pid)))

const create = (order: { pid: string }) =>
  outgoing(() => request.post<{ id: number }>('create', order)).map(({ id }) => id)

function useForm(orderType: string) {
  const own = useOwnPage()
  const show = () => own.replace(`/${ORDERS}`)
  // Where orders are shown, a payment that succeeded and one that was left both lead to the list;
  // elsewhere success just closes the form.
  const ends = world.line.showsOrders ? { paid: show, left: show, show } : { paid: own.close }
  const bill = useBillPayment({ ...world.line, ...ends, orderType, create })
  return () => [drawItems(pid => bill.pay({ pid })), h(BillPayment, { of: bill })]
}

function useCheckout() {
  const own = useOwnPage()
  const { pid = '' } = usePageQuery()
  const latest = () => request.get<PlacedOrder[]>('list')
  const submit = useOrderSubmit({
    kind: { type: 'takeout', send: create, latest, detailUrl: () => `/${ORDERS}` },
    // The same 7 that the platform gives as `sid` in its list and as the store's id.
    sids: () => [7],
    dishes: () => pid,
    prepare: async () => ({ pid }),
    onRefusal: own.close,
  })
  submit.start()
  // Before an order has been placed there is nothing to follow.
  onShow(() => void (submit.orderId.value && submit.followOrder()))
  return () => [button(pid, submit._submitOrder), h(OrderPayment, { submit: reactive(submit) })]
}

function useOrders(orderType: string) {
  const own = useOwnPage()
  // Looked up once per page, hence `reload` replaces the page instead of redrawing it. Without an
  // unpaid order there is no button.
  const unpaid = world.newestUnpaid()
  const reload = () => own.replace(`/${ORDERS}`)
  const bill = useOrderPayment({ orderType, paid: reload, reload })
  return () => [unpaid && button('listed', () => bill.payOrder(unpaid.id)), h(BillPayment, { of: bill })]
}

const payTypes = async () => []
const priceOf = (item = '') => ({ value: PRICES[item], unit: 'RM' })
/** `ComPay` without its looks */
function drawSheet({ isOpen, money, chosen, pay, close }: PaySheet) {
  const payBy = (id: number) => () => {
    chosen.value = id
    pay()
  }
  const ways = Object.entries(WAYS).map(([way, id]) => button(way, payBy(id)))
  // The test reads the price in `b` as what the user agreed to, and `take` compares it with
  // PRICES.
  return h(BottomModal, { modelValue: isOpen.value, onClose: close }, () => [
    h('b', money.value?.value),
    ways,
  ])
}

function useServiceForm() {
  const own = useOwnPage()
  const { showsOrders, formStays, ordersOnce } = world.line
  const purchase = useServicePurchase({
    what: 'cleaning',
    item: ({ pid }) => pid,
    payTypes,
    submit: submitAndPay,
    look: showsOrders ? getHousewiferyOrderdetailApi : undefined,
    ordersOnce,
    orders: `/${ORDERS}`,
    // "open" keeps the form beneath the order's page, "replace" removes it. Without `showsOrders`
    // nothing follows.
    done: sn => showsOrders && own[formStays ? 'open' : 'replace'](`/${ORDERS}?sn=${sn}`),
  })
  const buy = (pid: string) => purchase.open({ order: { pid, user_address_id: 1 }, money: priceOf(pid) })
  return () => [drawItems(buy), drawSheet(purchase)]
}

function useServiceOrder() {
  if (!world.line.showsOrders) return () => null
  // Opened without `sn`, it takes the newest unpaid order. Ids start at 1, so 0 matches none.
  const { sn = world.newestUnpaid()?.id ?? 0 } = usePageQuery()
  const shown = world.orders.filter(({ id }) => id === Number(sn))
  const order = usePageData(() => getHousewiferyOrderdetailApi({ sn }))
  const { data, load } = order
  const isOffered = () => data.value && isUnpaid(data.value)
  function check() {
    world.see(shown)
    // A payment heard 60 s late sets `isCharged` at once, while the platform still calls the order
    // unpaid. Until then the page may offer payment only if its text also has 确认.
    const isDenied = isOffered() && !document.body.textContent.includes('确认')
    if (isDenied && shown[0]?.isCharged) world.broken.add('paid, but its page says that it is not')
  }
  // Once all is drawn
  watch(data, () => setTimeout(check))
  const payment = useOrderPay({ payTypes, goPay: goPayApi, done: load, reload: load })
  const pay = () => payment.open({ order: { sn }, money: priceOf(shown[0]?.item) })
  const drawOrder = () => isOffered() && button('listed', pay)
  return () => [h(OrderDetails, { order }, { default: drawOrder }), drawSheet(payment)]
}

export const pages: Record<string, Component> = {
  [HOME]: {},
  [FORM]: defineComponent(() => {
    if (!world.line.orderType) return useServiceForm()
    return world.line.hasCart ? useCheckout() : useForm(world.line.orderType)
  }),
  [ORDERS]: defineComponent(() => {
    // The list tells of all orders.
    if (!usePageQuery().sn) world.see()
    return world.line.orderType ? useOrders(world.line.orderType) : useServiceOrder()
  }),
  // A wallet on a page of the web tells the app nothing.
  [WEB]: defineComponent(() => {
    world.openWallet(usePageQuery().url?.split('/').at(-1))
    // Must follow `openWallet`, which sets the wallet synchronously: before it there is no `end`
    // to silence.
    world.muteWallet()
    return () => null
  }),
}
