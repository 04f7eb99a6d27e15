/*
 * Runs the table checkout against a test platform that answers in place of the http client. Most
 * tests go the same way: choose() fills the table's cart, order() or orderElsewhere() orders past
 * the page, open() loads a checkout, and _submitOrder() is judged by the platform's orders, the
 * toasts or the navigation. They all act on the store and table in the shared `table`, which the
 * page query reads too, so it has to be set before open().
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { addOrderApi, getIngOrderApi, submitTangshiOrderApi } from '@/api/order/create'
import { addTangshiGoodToCartApi } from '@/api/store/shopping-cart'
import { expectMoney } from '@/base/sent'
import { EAT_IN_INDEX } from '@/common/checkout/modes'
import { httpRequest } from '@/platform/http'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import { orders } from '../../../../server/areas/orders/orders'
import { addUser, signIn } from '../../../../server/kit/users'
import { startTestPlatform } from '../../../../server/testing'
import { useTableCheckout } from './useTableCheckout'

/** The tables of one store pay after the meal, those of the other at once, and there the food can be packed. */
const [PAID_LATER, PAID_AT_ONCE] = [8, 5]
/**
 * Hoisted because vi.mock moves above the imports and the page-hooks factory refers to this
 * object. Tests change its fields, and a checkout opened afterwards reads the new ones.
 */
const table = vi.hoisted(() => ({ sid: 0, table_id: 3 }))

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => {
  const page = { url: '/table' }
  // Nobody has said how many they are.
  const usePageQuery = () => ({ sid: String(table.sid), table_id: String(table.table_id), personNum: '2' })
  // onShow never calls back here, so nothing follows an order on its own; open() does the loading.
  return { usePage: () => page, usePageQuery, onShow: () => {} }
})
vi.mock('@/base/useLoadOnShow')
vi.mock('@/base/useKeptEntries')
vi.mock('@/base/useOwnPage')
vi.mock('@/common/cart/useTableSocket')
vi.mock('@/utils/toast')
// Just navPage is replaced. The other route helpers stay real, so the tests can look at the urls
// they build.
vi.mock('@/utils/route', async load => ({ ...(await load<object>()), navPage: vi.fn() }))

/**
 * Adds one piece of the same dish to the cart, past the page. Its id follows from the store's:
 * 80002 at store 8, 50002 at store 5.
 */
const choose = () =>
  addTangshiGoodToCartApi({
    sid: table.sid,
    tableId: table.table_id,
    goodsId: table.sid * 10_000 + 2,
    optionId: '',
    sign: '+',
    num: 1,
  })
/**
 * Orders the cart past the page, with no note, way or phone, for the account that is signed in at
 * that moment.
 */
const order = () => submitTangshiOrderApi({ sid: table.sid, tableId: table.table_id }).transmit()
/** Another phone of the same account orders what the table has chosen, and says this with it. */
const orderElsewhere = (note: string, zitiType = 2) =>
  submitTangshiOrderApi({
    sid: table.sid,
    tableId: table.table_id,
    personNum: 5,
    note,
    zitiType,
    mobile: '0198765432',
  }).transmit()
/**
 * Counts the lines of the table's open order; `data` false stands for no order and gives 0.
 */
const dishes = async () => {
  const answer = await getIngOrderApi(table)
  return answer.data === false ? 0 : answer.order_items?.length
}
/**
 * The splice empties the mock's record, so each call returns just the toasts since the one before.
 */
const toasts = () =>
  vi
    .mocked(showToast)
    .mock.calls.splice(0)
    .map(([{ title }]) => title)

let platform: ReturnType<typeof startTestPlatform>
/**
 * Owns the watchers and computed values in place of a component. Nothing stops it, so an earlier
 * checkout goes on reacting beside a later one.
 */
const scope = effectScope()
async function open() {
  const checkout = scope.run(useTableCheckout)
  if (!checkout) throw new Error('no checkout')
  await checkout.table.load()
  return checkout
}

// Each test starts with empty storage, a new platform and the store that pays after the meal; one
// that needs the other store sets the sid first.
beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  Object.assign(table, { sid: PAID_LATER, table_id: 3 })
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})
afterEach(() => vi.restoreAllMocks())

it('adds to the order that another guest has opened meanwhile, once the user has seen it', async () => {
  await choose()
  const { submit } = await open()
  await order()
  await choose()
  // This try reloads, finds an open order that the page had not shown, and stops at the toast: the
  // order still has its one dish.
  await submit._submitOrder()
  expect([toasts(), await dishes()]).toEqual([['菜品或价格已更新，请确认后再提交'], 1])

  // Nothing has changed since that reload, so now the dish joins. That empties the cart, and the
  // third try just goes to the order's page.
  await submit._submitOrder()
  expect([toasts(), await dishes()]).toEqual([['加菜成功'], 2])
  await submit._submitOrder()
  expect(navPage).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('takeout-order-detail'), 'redirect')
})

// With an order found, the dishes go out through addOrder; without one, submit creates it. An
// answer without keys, such as an empty list, counts as none.
it.each([
  ['an order with `data`', { id: 5, data: { person_num: 2 }, order_items: [{}] }, true],
  ['an order without', { id: '5', order_items: [{}] }, true],
  ['`data` false', { data: false }, false],
  ['`data` false as text', { data: '0' }, false],
  ['nothing', null, false],
  ['an empty list', [], false],
])('tells from %s whether the table has an order', async (_, data, hasOrder) => {
  await choose()
  vi.mocked(httpRequest).mockImplementation(async request =>
    request.url.includes('getIngOrder')
      ? { status: 200, body: { code: 1, msg: '', data } }
      : platform.answer(request),
  )
  const { submit } = await open()
  await submit._submitOrder()
  const sent = vi.mocked(httpRequest).mock.calls.map(([{ url }]) => url.split('/').at(-1))
  expect([sent.includes('addOrder'), sent.includes('submit')]).toEqual([hasOrder, !hasOrder])
})

// The request never settles, so the load can end only because side requests are given up after a
// while; the fake clock is moved past that.
it.each(['getIngOrder', 'tableShoppingCard'])('shows the price without an answer to %s', async path => {
  vi.useFakeTimers()
  vi.mocked(httpRequest).mockImplementation(request =>
    request.url.includes(path) ? new Promise(() => {}) : platform.answer(request),
  )
  const opened = open()
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  expect((await opened).bill.value).toBeDefined()
})

it('offers to pay for earlier dishes that the price leaves out', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  await order()
  vi.mocked(httpRequest).mockImplementation(async request => {
    const answer = await platform.answer(request)
    if (!request.url.includes('table/create')) return answer
    const data = { store: { title: '', logo: '' }, order: { total_fee: 0, final_fee: 0 } }
    return { status: 200, body: { code: 1, msg: '', data } }
  })
  // Nothing is left in the cart and the final fee is 0, so isDue is false. Without is_finishMeal
  // no open order is looked for either, which leaves the unpaid amount of the shopping card to
  // decide.
  const { isDue, isUnpaid } = await open()
  expect([isDue.value, isUnpaid.value]).toEqual([false, true])
})

it('orders nothing while it is unknown whether the table has an order', async () => {
  await choose()
  await order()
  await choose()
  const { submit } = await open()
  // A thrown error is no answer, unlike a refusal. The load gets over it, but prepare awaits the
  // same promise and fails there, before anything is sent.
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (request.url.includes('getIngOrder')) throw new Error('offline')
    return platform.answer(request)
  })
  await submit._submitOrder()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  expect(await dishes()).toBe(1)
  // The second dish must still be in the cart: ordered past the page, it brings the order to two.
  await addOrderApi(table).transmit()
  expect(await dishes()).toBe(2)
})

it('opens an order that was left unpaid again as it was chosen, and at its price', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  const { submit, bill, switchInStoreModeEvent } = await open()
  // With no way told yet the food is taken away, so this price includes the packing. The last
  // expectation makes sure that the switch changed the price at all.
  const packed = bill.value?.finalFee
  switchInStoreModeEvent(EAT_IN_INDEX)
  const chosen = bill.value?.finalFee
  await submit._submitOrder()
  const again = await open()
  expect([again.zitiTypeIndex.value, again.bill.value?.finalFee]).toEqual([EAT_IN_INDEX, chosen])
  expect(chosen).not.toBe(packed)
})

it('sends what the table was told with every order of the visit', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  const first = await open()
  first.note.value = '对花生过敏'
  first.custom_value.value = '微辣'
  first.mobile.value = '0198765432'
  // Back at the menu for another dish, and after an order that was left unpaid
  const before = orders(platform).length
  // Every round opens a new checkout, so the words can't come from the fields of the first. The
  // earlier unpaid order stays in the platform's list, hence before + added.
  for (const added of [1, 2]) {
    await choose()
    await (await open()).submit._submitOrder()
    expect(orders(platform)).toHaveLength(before + added)
    expect(orders(platform).at(-1)).toMatchObject({ note: '对花生过敏;辣度:微辣', mobile: '0198765432' })
  }
  // They have moved to a larger table.
  table.table_id = 5
  await choose()
  // The record is kept by store and not by table, so the note is known here too.
  expect((await open()).note.value).toBe('对花生过敏')
})

it('takes from an unpaid order what this phone was not told', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  await orderElsewhere('对花生过敏;辣度:微辣')
  await choose()
  // The single text comes apart at ";辣度:" into note and answer, and zitiType 2 comes back as eaten
  // here.
  const { note, custom_value, zitiTypeIndex, submit } = await open()
  expect([note.value, custom_value.value, zitiTypeIndex.value]).toEqual(['对花生过敏', '微辣', EAT_IN_INDEX])

  // An emptied note counts as told and isn't filled in again from the old order. The answer, phone
  // and way still go along, and so do its five people, ahead of the 2 in the page query.
  note.value = ''
  await submit._submitOrder()
  expect(orders(platform).at(-1)).toMatchObject({
    people: 5,
    note: ';辣度:微辣',
    takesAway: false,
    mobile: '0198765432',
  })
})

it('keeps what was said here, whatever another phone has said, at each table of the store', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  const first = await open()
  first.note.value = '少冰'
  // This order lies unpaid when the page opens again, yet its note must not replace what was told
  // on this phone.
  await orderElsewhere('不要虾')
  table.table_id = 5
  ;(await open()).note.value = '少冰，对花生过敏'
  table.table_id = 3
  await choose()
  // The page may have stood below the other table's.
  first.mobile.value = '0198765432'
  // The note written last wins, though at table 5. Setting the phone on the older checkout changes
  // that one field and doesn't bring back its "少冰".
  await (await open()).submit._submitOrder()
  expect(orders(platform).at(-1)).toMatchObject({ note: '少冰，对花生过敏', mobile: '0198765432' })
})

it('closes no unpaid order while it is unknown what that says', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  await orderElsewhere('对花生过敏')
  vi.mocked(httpRequest).mockImplementation(async request => {
    // Just the requests for the order itself fail: the page still gets its price, but prepare
    // rethrows the unanswered request for the words and creates nothing.
    if (request.url.includes('order.order/')) throw new Error('offline')
    return platform.answer(request)
  })
  const { submit, table: page, note } = await open()
  const before = orders(platform).length
  await submit._submitOrder()
  expect(orders(platform)).toHaveLength(before)

  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // A new load asks again, so the failure is not kept as if the order had said nothing.
  await page.load()
  expect(note.value).toBe('对花生过敏')
})

it.each([
  // Nobody is asked for a phone there: the platform takes the account's.
  ['after the meal', PAID_LATER, '0123456789'],
  ['at once', PAID_AT_ONCE, '0198765432'],
])('keeps for the visit what it took from an order that is paid %s', async (_, sid, mobile) => {
  table.sid = sid
  await choose()
  await orderElsewhere('对花生过敏')
  // Opening the page is what takes the words over; after this they must last without the unpaid
  // order.
  await open()
  // `??=` marks the unpaid orders and leaves earlier payments as they are. Once paid, an order
  // takes no more dishes, so the next submit creates another.
  for (const { bill } of orders(platform)) bill.paid ??= { at: platform.clock.now(), method: 'credit' }
  await choose()
  await (await open()).submit._submitOrder()
  expect(orders(platform).at(-1)).toMatchObject({
    note: '对花生过敏',
    takesAway: false,
    mobile,
  })
})

it("sends no other guest's phone to a store that asks for none", async () => {
  await choose()
  await order()
  // From here on a second account sits at the table, while the order there belongs to the first.
  setTokenToCache(signIn(platform, addUser(platform, { balance: 100 })))
  await open()
  for (const { bill } of orders(platform)) bill.paid ??= { at: platform.clock.now(), method: 'credit' }
  await choose()
  const before = orders(platform).length
  await (await open()).submit._submitOrder()
  expect(
    orders(platform)
      .slice(before)
      .map(({ mobile }) => mobile),
  ).toEqual([''])
})

it("offers nobody to pay for a stranger's order at a table that pays at once", async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  await order()
  setTokenToCache(signIn(platform, addUser(platform, { balance: 100 })))
  // The batch is listed with is_pay 0, but isUnpaid doesn't look at batches: it goes by what is
  // due, an open order or the unpaid amount.
  const { batches, isUnpaid } = await open()
  expect([batches.value.map(({ is_pay }) => is_pay), isUnpaid.value]).toEqual([[0], false])
})

it('asks for no remark with dishes that join an open order', async () => {
  await choose()
  const { takesWords, submit } = await open()
  expect(takesWords.value).toBe(true)
  // Creates the open order that the next checkout finds.
  await submit._submitOrder()
  expect((await open()).takesWords.value).toBe(false)
})

it('offers to pay what the server says the table owes, whoever ordered it', async () => {
  table.sid = PAID_AT_ONCE
  vi.mocked(httpRequest).mockImplementation(async request => {
    const answer = await platform.answer(request)
    // The platform has no order here, so the sum that isUnpaid goes by comes from this changed
    // answer alone.
    if (request.url.includes('tableShoppingCard'))
      Object.assign(Object(answer.body).data, { batch: [{ is_pay: 0, goods: [] }], unpaid_amount: '32.00' })
    return answer
  })
  const { bill, isUnpaid } = await open()
  expect([bill.value?.products, isUnpaid.value]).toEqual([[], true])
})

it('asks before dishes that a wallet may have been paid for join the next order', async () => {
  table.sid = PAID_AT_ONCE
  await choose()
  const first = await open()
  await first.submit._submitOrder()
  const { orderId } = first.submit
  // Notes that a wallet payment for this order may be under way, so the next submit can't take it
  // for unpaid.
  expectMoney({ id: orderId.value, orderType: 'takeout' }, 'wallet')
  await choose()
  const { submit } = await open()
  const before = orders(platform).length

  // Answers just the next question. Declined, the user is taken to the earlier order and no new
  // one is made.
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await submit._submitOrder()
  expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual([
    '上次的订单可能已经支付。是否重新下单？',
  ])
  expect(navPage).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(`id=${orderId.value}`), 'redirect')
  expect(orders(platform)).toHaveLength(before)

  // Confirmed on a page opened anew, the dishes that stayed in the cart become exactly one more
  // order.
  vi.mocked(showModal).mockResolvedValueOnce(true)
  await (await open()).submit._submitOrder()
  expect(orders(platform)).toHaveLength(before + 1)
})
