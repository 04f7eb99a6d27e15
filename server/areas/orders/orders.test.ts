/*
 * Plays whole orders through the platform's API, from cart and preview to payment, delivery,
 * refund and review. Each test gets a new platform whose clock stands at noon and moves on only
 * when the test advances it, so stages and deadlines can be checked to the second. Requests are
 * sent as the user whose token is held in a shared variable. Where the API has no way to bring
 * something about, such as a provider's answer or a certain balance, the tests use the /dev routes
 * or reach into the platform's own objects.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { CartList } from '@/api/cart'
import type { OrderLogEntry, StoreOrderDetail, StoreOrderRow } from '@/api/order'
import type {
  CreatedOrder,
  OneTouchPreview,
  OpenTableOrder,
  OrderPreview,
  TableCart,
  TableOrderPreview,
} from '@/api/order/create'
import type { CheckoutCounter, PaymentStart } from '@/api/pay'
import { payable } from '@/common/checkout/amount'
import { sumMoney, twoDecimals } from '@/common/money'
import { createPlatform } from '../../app'
import { addUser, signIn } from '../../kit/users'
import { ask as askPlatform, NOON } from '../../testing'
import { addresses } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { storeById } from '../stores/catalog'
import { openLocker } from './locker'

const SECOND = 1000
const MINUTE = 60 * SECOND
/** Its riders leave orders in the locker. */
const BURGERS = 13
const KOPITIAM = 7
const HOT_POT = 8
const DIM_SUM = 31

/**
 * Both are read at the moment of a request, so a test that puts another token here acts as another
 * user from then on.
 */
let platform: ReturnType<typeof createPlatform>
let token: string

/**
 * Hands back the whole answer, refusals included, for tests that look at code or msg.
 */
const ask = <T>(path: string, body?: object) => askPlatform<T>(platform, path, { token, body })

/**
 * Throws the message of a refusal, so that a failed step in the middle of a test can't go
 * unnoticed and `rejects.toThrow` can check the reason.
 */
async function call<T>(path: string, body?: object): Promise<T> {
  const { code, msg, data } = await ask<T>(path, body)
  if (code !== 1) throw new Error(msg)
  return data
}

/**
 * Gives the bare response and doesn't throw when the route refuses; a test that cares has to look
 * at status or ok.
 */
const dev = (path: string, body: object) =>
  platform.app.request(`/dev/${path}`, { method: 'POST', body: JSON.stringify(body) })

// The token is emptied before the login, as the one of the last test belongs to a platform that is
// gone.
beforeEach(async () => {
  platform = createPlatform({ now: NOON })
  token = ''
  const login = { mobile: '0123456789', password: 'velnora123', phone_area: '+60' }
  token = (await call<{ token: string }>('user.member.account/accountLogin', login)).token
})

/** The first goods of the menu that need no choice. */
async function fillCart(sid: number, num = 1, place = 0) {
  const store = storeById(platform, sid)
  // Goods with a limit per buyer are left out because some tests put six of them in the cart.
  const goods = store?.goods.filter(row => !row.options && !row.combo && row.stock && !row.buyLimit)[place]
  await call('user.store.goods/cart', { sid, goods_id: goods?.id, sign: '+', num, option_id: '' })
}

const PATHS = { preview: 'user.order.orderCreate/index', submit: 'user.order.orderCreate/submit' }
const delivery = { order_type: 1, zitiType: 2, ziti_type: 2, address_id: 1 }

/**
 * The choice is spread last, so it can replace parts of the delivery, such as address_id.
 */
async function placeOrder(sid: number, choice: object = {}) {
  return (await call<CreatedOrder>(PATHS.submit, { sid, ...delivery, ...choice })).order_id
}
/**
 * Uses ask, not call, because tests read the refusal of a payment. The order_type tells what kind
 * of order the id belongs to: a table of orders, a bill and a discount card are paid through the
 * same call.
 */
const pay = (id: number, pay_type = 'credit', order_type = 'takeout') =>
  ask<PaymentStart>('user.order.pay/initiatePayment', { id, order_type, pay_type })
const counter = (id: number, order_type = 'takeout') =>
  call<CheckoutCounter>('user.order.pay/checkoutOrPay', { id, order_type })
const detail = async (id: number) => (await call<StoreOrderDetail>(`user.order.order/detail?id=${id}`)).order
const balance = async () =>
  (await call<{ userInfo: { credit2: number } }>('user.member.mine/index')).userInfo.credit2

describe('money', () => {
  // The flag at the end of a row says whether the checkout should count the order as delivered. In
  // the last row the address and order_type stay those of a delivery, and only zitiType makes it a
  // pickup.
  it.each([
    ['delivered, with a surcharge and both benefits', KOPITIAM, delivery, true],
    ['brought by the store with all its fees', HOT_POT, delivery, true],
    ['taken away', KOPITIAM, { order_type: 2, zitiType: 1, ziti_type: 1 }, false],
    ['eaten in', KOPITIAM, { order_type: 2, zitiType: 2, ziti_type: 2 }, false],
    ['from a store without riders', DIM_SUM, { ...delivery, zitiType: 1, ziti_type: 1 }, false],
  ])('asks for what the checkout showed: %s', async (_, sid, choice, isDelivery) => {
    // One portion would stay below the minimum order of KOPITIAM.
    await fillCart(sid, 6)
    const preview = await call<OrderPreview>(PATHS.preview, { sid, ...choice })
    const { order, redPackets = [], coupons = [] } = preview
    const fees = [order.price, order.box_price, order.pack_fee, order.delivery_fee]
    const extra = (order.store_extra_fee_detail ?? []).map(({ fee }) => fee)
    // Adds up in whole cents, rounding each fee, because 4.35 * 100 is 434.99999999999994 in
    // floating point.
    const total = [...fees, ...extra].reduce<number>((sum, fee) => sum + Math.round(Number(fee) * 100), 0)
    expect(total).toBe(Math.round(Number(order.total_fee_show) * 100))

    const [surcharge] = order.member_choice ?? []
    // The app's own checkout works out the sum here, from the first red packet and coupon of the
    // preview. The order below is submitted with the same two, so both sides have to reach the
    // same price.
    const shown = payable(order, {
      isDelivery,
      eatsIn: choice.zitiType === 2,
      surcharges: surcharge ? [surcharge.fee] : [],
      redPacket: redPackets[0]?.discount,
      coupon: coupons[0]?.discount,
    })
    const id = await placeOrder(sid, {
      ...choice,
      redpacket_id: redPackets[0]?.id,
      coupon_id: coupons[0]?.id,
      member_choice: surcharge ? [{ status: true }, { status: false }] : [],
    })
    // The detail counts the surcharge in its total, while shown.totalPrice leaves it out, so it is
    // added before they are compared.
    expect((await counter(id)).order.fee).toBe(Number(shown.paidPrice))
    expect(await detail(id)).toMatchObject({
      final_fee: shown.paidPrice,
      total_fee: twoDecimals(sumMoney(shown.totalPrice, surcharge?.fee)),
      discount_fee: shown.discountPrice,
    })
  })

  it('charges a booked rush hour as its slot says', async () => {
    await fillCart(BURGERS)
    const first = await call<OrderPreview>(PATHS.preview, { sid: BURGERS, ...delivery })
    // The first preview is asked without a time and serves two ends: it lists the slots, and its
    // fee is the one to compare with.
    const [day] = Object.values(first.order.deliveryTimes.times)
    const index = day?.times.findIndex(({ time_cn }) => time_cn === '18:30-19:00') ?? -1
    const time = { predict_day_cn: day?.days, predict_index: index }
    const { order } = await call<OrderPreview>(PATHS.preview, { sid: BURGERS, ...delivery, ...time })
    expect(order.deliveryTimes.predict_time_cn).toBe('18:30-19:00')
    // The slot adds 1.5 to the usual fee. What the list of slots shows is the whole fee, not the
    // addition.
    expect(Number(order.delivery_fee)).toBe(Number(first.order.delivery_fee) + 1.5)
    expect(order.delivery_fee).toBe(day?.times[index]?.total_delivery_price)

    const id = await placeOrder(BURGERS, time)
    expect(await detail(id)).toMatchObject({ final_fee: order.final_fee_show, delivery_time: '18:30-19:00' })
  })

  it('takes the balance once, and only when it is enough', async () => {
    await fillCart(BURGERS)
    const id = await placeOrder(BURGERS)
    const { fee } = (await counter(id)).order
    // One cent short. The route sets the balance and doesn't add to it, which is why exactly 7.5
    // can be left over further down.
    await dev('balance', { amount: Number(fee) - 0.01 })
    expect((await pay(id)).msg).toBe('余额不足')

    await dev('balance', { amount: Number(fee) + 7.5 })
    // Both payments are sent before either is answered. Which of them wins doesn't matter, hence
    // the sorting; one must fail, and the fee may be taken only once.
    const answers = await Promise.all([pay(id), pay(id)])
    expect(answers.map(({ code }) => code).toSorted()).toEqual([0, 1])
    expect(await balance()).toBe(7.5)
    expect(await detail(id)).toMatchObject({ is_pay: 1 })
  })

  it.each(['alipay', 'wechat', 'stripe', 'tng_wallet'])(
    'is paid by %s when the provider says so',
    async method => {
      await fillCart(BURGERS)
      const id = await placeOrder(BURGERS)
      const { data } = await pay(id, method)
      // The reference of the payment sits in a different field depending on the method; where
      // there is only a url, it is the last part of the path.
      const order = data.orderInfo ?? data.package ?? data.client_secret ?? data.url?.split('/').at(-1)
      // Giving up at the provider leaves the order unpaid but open, so the same reference can
      // still be completed afterwards.
      await dev('pay', { order, answer: 'cancel' })
      expect(await detail(id)).toMatchObject({ is_pay: 0 })
      await dev('pay', { order, answer: 'complete' })
      expect(await detail(id)).toMatchObject({ is_pay: 1 })
      expect((await pay(id)).msg).toBe('订单已支付，请勿重复支付')
    },
  )

  it('sells a pack of red packets with the order and takes one off at once', async () => {
    await fillCart(BURGERS)
    const { order } = await call<OrderPreview>(PATHS.preview, { sid: BURGERS, ...delivery })
    const id = await placeOrder(BURGERS, { buy_mealredpacket: 1, pre_mealredpacket_: '0' })
    // The pack costs 9.9 and one packet takes 3 off at once, so the order becomes 6.9 dearer.
    expect((await counter(id)).order.fee).toBeCloseTo(Number(order.final_fee_show) - 3 + 9.9)

    const held = async () =>
      (
        await call<{ redPackets: { title: string }[] }>('user.member.redpacket/list?status=1')
      ).redPackets.filter(({ title }) => title === '吃货会员红包')
    // The pack is ordered but not paid yet, so its packets must not be there to use.
    expect(await held()).toHaveLength(0)
    await dev('balance', { amount: 200 })
    await pay(id)
    expect(await held()).toHaveLength(4)
  })

  it('charges a member of the store less for a bill, as for goods', async () => {
    const sid = 35
    const bill = async () => {
      const { order_id } = await call<{ order_id: number }>('user.store.paybill/submit', { sid, price: 50 })
      return (await counter(order_id, 'paybill')).order.fee
    }
    // The same bill is submitted twice, before and after joining; a member pays a tenth less, 45
    // for 50.
    expect(await bill()).toBe(50)
    await call('user.store.store/joinStoreVip', { sid })
    expect(await bill()).toBe(45)
  })

  // A tenth of 6.75 is 0.675, which becomes 0.68 and leaves 6.07. Rounding down would give 0.67
  // and 6.08, and goods and bills must not differ in this.
  it('rounds half a cent of a discount up, for goods and for a bill', async () => {
    const sid = 35
    await call('user.store.store/joinStoreVip', { sid })
    const goods = storeById(platform, sid)?.goods.find(row => !row.options && !row.combo && row.stock)
    if (!goods) throw new Error('Nothing is on sale')
    // Changes the very object the platform sells from, so the cart and the preview see the new
    // price.
    Object.assign(goods, { price: 6.75, specialPrice: 0 })
    await call('user.store.goods/cart', { sid, goods_id: goods.id, sign: '+', num: 1, option_id: '' })
    const { order } = await call<OrderPreview>(PATHS.preview, { sid, ...delivery })
    expect(order).toMatchObject({ price: '6.75', discount_fee: '0.68' })
    const bill = await call<CreatedOrder>('user.store.paybill/submit', { sid, price: 6.75 })
    expect((await counter(bill.order_id, 'paybill')).order.fee).toBe(6.07)
  })

  it('gives a card holder the better price from the next preview on', async () => {
    const sid = 17
    await fillCart(sid, 2)
    const preview = () => call<OrderPreview>(PATHS.preview, { sid, ...delivery })
    expect((await preview()).order.discount_fee).toBe('0.00')
    // The card is an order of its own, paid from the balance under its own order_type; the goods
    // in the cart stay as they are between the two previews.
    const { data } = await call<{ data: { id: number } }>('user.discountCard.order/createOrder', {
      discount_card_id: 1,
    })
    await pay(data.id, 'credit', 'discount_card')
    const { price, discount_fee } = (await preview()).order
    expect(Number(discount_fee)).toBeCloseTo(Number(price) * 0.1)
  })
})

// Relies on an unpaid order being there from the start. The reminder goes when its goods are in
// the cart, comes back when that cart is emptied, and stays away once they have been ordered again
// and paid.
it('reminds of an unpaid order until its goods are in the cart or ordered again', async () => {
  const reminder = async () => (await call<CartList>('user.cart.cart/list?page=1&psize=10')).lastOrderInfo
  const [line] = (await reminder())?.options ?? []
  if (!line) throw new Error('No order was left unpaid')
  // The line of the reminder already names the store and the goods; only sign and number are set
  // anew.
  const add = () => call('user.store.goods/cart', { ...line, sign: '+', num: 5 })
  await add()
  expect(await reminder()).toBeUndefined()
  await call(`user.store.goods/truncate?sid=${line.sid}`)
  expect(await reminder()).toBeDefined()

  await add()
  await dev('balance', { amount: 200 })
  // The order is placed first and then paid. Placing it empties the cart, so the reminder now
  // stays away because of the order and no longer because of the cart.
  expect(await pay(await placeOrder(Number(line.sid)))).toMatchObject({ code: 1 })
  expect(await reminder()).toBeUndefined()
})

describe('a submit', () => {
  // A row holds the store, how many goods go into the cart, what differs from a plain delivery,
  // and the reason expected. With 0 goods the cart of that store stays empty. The clock stands on
  // 4 March, so 3 March is the day that is over.
  it.each([
    ['an empty cart', BURGERS, 0, {}, '购物车是空的，请先选择商品'],
    ['less than the minimum order', KOPITIAM, 1, {}, /^差\d+\.\d\d元起送$/],
    [
      'an address beyond the range',
      BURGERS,
      1,
      { address_id: 4 },
      '收货地址超出配送范围，请更换地址或到店自取',
    ],
    ['an address of nobody', BURGERS, 1, { address_id: 99 }, '请选择收货地址'],
    ['a red packet that does not fit', BURGERS, 1, { redpacket_id: 4 }, '所选优惠已失效，请重新选择'],
    ['a day that is over', BURGERS, 1, { predict_day_cn: '3月3日周二' }, '所选时间已过，请重新选择'],
  ])('refuses %s', async (_, sid, num, choice, reason) => {
    const [home] = addresses(platform)
    // A copy of the first address moved far from the stores. It is added for every row, but only
    // the row with address_id 4 uses it; 99 belongs to no address.
    if (home) addresses(platform).push({ ...home, id: 4, lat: 3.3, lng: 101.9 })
    if (num) await fillCart(sid, num)
    await expect(placeOrder(sid, choice)).rejects.toThrow(reason)
  })

  it('refuses a store that has closed meanwhile', async () => {
    await fillCart(KOPITIAM, 2)
    // The cart is filled at noon while the store is open, and the order is tried at midnight. So
    // it's the submit that must refuse, not the cart.
    platform.clock.advance(12 * 60 * MINUTE)
    await expect(placeOrder(KOPITIAM)).rejects.toThrow('店铺休息中，暂时无法下单')
  })

  it('empties the cart of its store alone, so that a second one has nothing to order', async () => {
    const count = async () => (await call<{ cartTotal: number }>('user.cart.cart/count')).cartTotal
    // The cart may hold goods from the start, so only the difference counts: what was added for
    // BURGERS is gone and the two from KOPITIAM remain.
    const before = await count()
    await fillCart(BURGERS)
    await fillCart(KOPITIAM, 2)
    await placeOrder(BURGERS)
    await expect(placeOrder(BURGERS)).rejects.toThrow('购物车是空的')
    expect(await count()).toBe(before + 2)
  })
})

describe('the life of an order', () => {
  // The seconds count from the last step, not from the payment, as the clock is never set back.
  const statusAfter = async (id: number, seconds: number) => {
    platform.clock.advance(seconds * SECOND)
    const { status, delivery_status, custom_status_text } = await detail(id)
    return [status, delivery_status, custom_status_text]
  }

  // Counted from the payment, the steps lie at 29, 30, 105, 165 and 300 seconds. Asking at 29 and
  // again at 30 pins down the moment when the kitchen begins.
  it('goes from the kitchen to the door by the clock', async () => {
    await fillCart(KOPITIAM, 3)
    const id = await placeOrder(KOPITIAM)
    await dev('balance', { amount: 200 })
    await pay(id)
    expect(await statusAfter(id, 29)).toEqual([1, 0, ''])
    expect(await statusAfter(id, 1)).toEqual([2, 0, ''])
    expect(await statusAfter(id, 75)).toEqual([4, 7, ''])
    expect(await statusAfter(id, 60)).toEqual([4, 8, ''])
    expect((await call<StoreOrderDetail>(`user.order.order/detail?id=${id}`)).deliveryer?.mobile).toMatch(
      /^01\d{8}$/,
    )
    await call('user.order.order/reminderOrder', { order_id: id })
    const log = await call<OrderLogEntry[]>(`user.order.order/orderStatusList?id=${id}`)
    // 165 seconds after noon is 12:02:45, and the log begins with its latest entry.
    expect(log[0]).toEqual({ info: '用户催单', time: '2026-03-04 12:02:45' })
    expect(await statusAfter(id, 135)).toEqual([5, 0, ''])

    const review = { id, goods_quality: 5, deliverScore: 4.5, note: '好吃', thumbs: [] }
    // Comes last because a review is refused until the order is completed. The second one must not
    // replace the first.
    await call('user.order.comment/create', review)
    expect((await ask('user.order.comment/create', review)).msg).toBe('您已评价过该订单')
  })

  it('ends after a quarter of an hour without a payment, and gives the red packet back', async () => {
    await fillCart(BURGERS, 2)
    const packets = async () =>
      (await call<{ redPackets: unknown[] }>('user.member.redpacket/list?status=1')).redPackets.length
    const before = await packets()
    const id = await placeOrder(BURGERS, { redpacket_id: 2 })
    // The packet is taken when the order is placed, not when it is paid.
    expect(await packets()).toBe(before - 1)
    // Starts a payment that is still open when the order closes. Its late success has to be turned
    // down with 409, or a closed order would be paid.
    const { orderInfo } = (await pay(id, 'alipay')).data
    expect(await statusAfter(id, 15 * 60)).toEqual([6, 0, ''])
    expect((await pay(id)).msg).toBe('订单已超时关闭')
    expect((await dev('pay', { order: orderInfo, answer: 'complete' })).status).toBe(409)
    expect(await packets()).toBe(before)
  })

  it('ends with the money back when the kitchen has not finished', async () => {
    await dev('balance', { amount: 200 })
    await fillCart(BURGERS)
    const id = await placeOrder(BURGERS)
    await pay(id)
    expect((await ask('user.order.order/cancel', { id })).msg).toBe('订单已支付，请申请退款')
    await call('user.order.order/applyRefund', { id, type: 'once', reason: '不想要了' })
    // The refund is only asked for at this point: the order keeps its status and the money is
    // still away. Both change within the next 60 seconds.
    expect(await detail(id)).toMatchObject({ status: 1, refund_status: 1 })
    expect(await balance()).toBeLessThan(200)
    expect((await statusAfter(id, 60))[0]).toBe(6)
    expect(await balance()).toBe(200)

    await fillCart(BURGERS)
    const late = await placeOrder(BURGERS)
    await pay(late)
    // Two minutes after the payment it is too late to ask for the money back, unlike right after
    // it above.
    await statusAfter(late, 120)
    expect((await ask('user.order.order/applyRefund', { id: late, reason: '不想要了' })).code).toBe(0)
  })

  it('waits in the locker until its door opens', async () => {
    await dev('balance', { amount: 200 })
    await fillCart(BURGERS)
    const id = await placeOrder(BURGERS)
    await pay(id)
    // Just after the payment there is no door to name yet.
    expect((await ask(`user.order.order/getChannel?id=${id}`)).code).toBe(0)
    // An order brought to the door by KOPITIAM is completed after these 300 seconds, but one in
    // the locker stays at 4 until somebody fetches it.
    expect(await statusAfter(id, 300)).toEqual([4, 0, '待取件'])
    const { data } = await call<{ data: { order_sn: string } }>(`user.order.order/getChannel?id=${id}`)
    // Calls what the locker's socket would call. JSON.stringify puts the order number in double
    // quotes, and openLocker looks for it with them.
    openLocker(platform, JSON.stringify({ userClient: 'user', order_sn: data.order_sn }))
    expect((await detail(id)).status).toBe(5)
  })

  it('belongs to its user alone', async () => {
    await fillCart(BURGERS)
    const id = await placeOrder(BURGERS)
    const stranger = addUser(platform, { balance: 500 })
    // From here on the requests are the stranger's, who is told that the order doesn't exist
    // rather than that it belongs to somebody else.
    token = signIn(platform, stranger)
    await expect(detail(id)).rejects.toThrow('订单不存在')
    expect((await ask('user.order.order/cancel', { id })).code).toBe(0)
    expect((await pay(id)).msg).toBe('订单不存在')
  })
})

const sids = [String(BURGERS), String(KOPITIAM)]

it('orders from several stores at once and is paid at once', async () => {
  await dev('balance', { amount: 500 })
  await fillCart(BURGERS, 2)
  await fillCart(KOPITIAM, 6)
  const { order, stores } = await call<OneTouchPreview>('user.order.orderCreate/oneTouchIndex', {
    sids,
    ...delivery,
  })
  // Stores come in the order of sids, so this is a coupon of KOPITIAM. The lists sent with the
  // order go by the same places, with an empty text for a store that uses nothing.
  const voucher = stores[1]?.coupons?.[0]
  const { order_id } = await call<CreatedOrder>('user.order.orderCreate/oneTouchSubmit', {
    sids,
    ...delivery,
    coupons: ['', voucher?.id],
    redpackets: ['', ''],
  })
  const fee = Number(order.final_fee_show) - Number(voucher?.discount)
  expect((await counter(order_id, 'one_touch')).order.fee).toBeCloseTo(fee)
  // The id stands for the whole checkout, so it has to be paid as one_touch. A single payment
  // marks both orders as paid.
  await pay(order_id, 'credit', 'one_touch')
  expect(await balance()).toBeCloseTo(500 - fee)
  const { orders } = await call<{ orders: StoreOrderRow[] }>('user.order.order/list?psize=2')
  expect(orders.map(({ is_pay }) => is_pay)).toEqual([1, 1])
})

it('reminds of all that was left unpaid at several stores at once', async () => {
  await fillCart(BURGERS, 2)
  await fillCart(KOPITIAM, 6)
  const { order_id } = await call<CreatedOrder>('user.order.orderCreate/oneTouchSubmit', {
    sids,
    ...delivery,
  })
  const reminder = async () => (await call<CartList>('user.cart.cart/list?page=1&psize=10')).lastOrderInfo
  const left = await reminder()
  expect(left?.options.map(({ sid, num }) => [sid, num])).toEqual([
    [BURGERS, 2],
    [KOPITIAM, 6],
  ])
  // The reminder's sum covers both stores and equals what the shared checkout asks for.
  expect(Number(left?.final_fee)).toBe((await counter(order_id, 'one_touch')).order.fee)

  await dev('balance', { amount: 500 })
  const { orders } = await call<{ orders: StoreOrderRow[] }>('user.order.order/list?psize=1')
  // Pays one of the two orders by its own id, so the goods of the other store alone are left in
  // the reminder.
  await pay(Number(orders[0]?.id))
  expect((await reminder())?.options).toHaveLength(1)
})

it('comes at the time that was chosen, from every store', async () => {
  await fillCart(BURGERS, 2)
  await fillCart(KOPITIAM, 6)
  // A day is added in milliseconds, and the platform's clock gives it the name by which the
  // checkout knows it.
  const tomorrow = platform.clock.dayName(NOON.getTime() + 24 * 60 * MINUTE)
  const time = { predict_day_cn: tomorrow, predict_index: 2 }
  await call('user.order.orderCreate/oneTouchSubmit', { sids, ...delivery, ...time })
  const { orders } = await call<{ orders: StoreOrderRow[] }>('user.order.order/list?psize=2')
  const [one, other] = await Promise.all(orders.map(({ id }) => detail(Number(id))))
  expect(other?.delivery_time).toBe(one?.delivery_time)
})

it('is paid and cancelled store by store, too', async () => {
  await dev('balance', { amount: 500 })
  await fillCart(BURGERS, 2)
  await fillCart(KOPITIAM, 6)
  await call('user.order.orderCreate/oneTouchSubmit', { sids, ...delivery })
  const { orders } = await call<{ orders: StoreOrderRow[] }>('user.order.order/list?psize=2')
  const [paid, cancelled] = await Promise.all(orders.map(({ id }) => detail(Number(id))))
  // Although placed together, each order can be paid by its own id, and cancelling the other one
  // must not touch the money already paid.
  await pay(paid?.id ?? 0)
  await call('user.order.order/cancel', { id: cancelled?.id })
  expect(await Promise.all(orders.map(async ({ id }) => (await detail(Number(id))).status))).toEqual([1, 6])
  expect(await balance()).toBeCloseTo(500 - Number(paid?.final_fee))
})

it("adds a table's unpaid dishes to its next order", async () => {
  const table = { sid: KOPITIAM, table_id: 3 }
  // Adds one more dish and submits at once, so each call makes a new order for the same table.
  const order = async () => {
    await call('user.store.table/cart', { ...table, goods_id: 57, sign: '+', num: 1 })
    return (await call<CreatedOrder>('user.store.table/submit', { ...table, person_num: 2 })).order_id
  }
  const first = await order()
  const { order: due, cart } = await call<TableOrderPreview>('user.store.table/create', table)
  // The first submit has emptied the table's cart, but its dish is still due.
  expect(cart).toBeUndefined()
  expect(due.final_fee).toBe('13.90')
  const second = await order()
  // The second order takes over the dish of the first, 13.90 + 13.90 = 27.80, and the first is
  // closed. If it stayed open, the table would owe 41.70.
  expect((await detail(first)).status).toBe(6)
  expect(await detail(second)).toMatchObject({ order_type: 3, final_fee: '27.80', person_num: 2 })
  const batches = await call<TableCart>(`user.store.table/tableShoppingCard?sid=${table.sid}&table_id=3`)
  expect(batches).toMatchObject({ unpaid_amount: '27.80', paid_amount: '0.00' })
})

it("lets a table's order grow until the end of the meal", async () => {
  const table = { sid: HOT_POT, table_id: 3 }
  const add = () => call('user.store.table/cart', { ...table, goods_id: 80002, sign: '+', num: 1 })
  const cart = () => call<TableCart>(`user.store.table/tableShoppingCard?sid=${table.sid}&table_id=3`)
  const getOpenOrder = () => call<OpenTableOrder>('user.store.table/getIngOrder', table)
  expect((await getOpenOrder()).data).toBe(false)
  await add()
  const { order_id } = await call<CreatedOrder>('user.store.table/submit', { ...table, person_num: 2 })
  const { final_fee } = await detail(order_id)
  // Twice as long as an ordinary order may stay unpaid, yet this one has to be open still.
  platform.clock.advance(30 * MINUTE)
  await add()
  await call('user.store.table/addOrder', table)
  expect(await getOpenOrder()).toMatchObject({ final_fee: twoDecimals(2 * Number(final_fee)) })

  // What is added while somebody pays isn't paid with the rest.
  const { data } = await pay(order_id, 'alipay')
  // The payment was started for two portions. With a third one added its sum no longer fits, so
  // the provider's success is turned down and the whole is paid from the balance instead.
  await add()
  await call('user.store.table/addOrder', table)
  expect((await dev('pay', { order: data.orderInfo, answer: 'complete' })).ok).toBe(false)
  await dev('balance', { amount: 100 })
  await pay(order_id)
  // One batch for each time something was sent to the kitchen, all settled by the one payment.
  expect((await cart()).batch.map(({ is_pay }) => is_pay)).toEqual([2, 2, 2])
  expect((await getOpenOrder()).data).toBe(false)
})

it('lets whoever sits at a table pay what it has had, and pays that guest back', async () => {
  const table = { sid: HOT_POT, table_id: 3 }
  await call('user.store.table/cart', { ...table, goods_id: 80002, sign: '+', num: 1 })
  const { order_id } = await call<CreatedOrder>('user.store.table/submit', table)
  const first = await balance()

  const friend = addUser(platform, { balance: 500 })
  token = signIn(platform, friend)
  // The guest can't see the order before asking for the one open at the table; after that call the
  // same detail is answered.
  expect((await ask(`user.order.order/detail?id=${order_id}`)).msg).toBe('订单不存在')
  expect(await call<OpenTableOrder>('user.store.table/getIngOrder', table)).toMatchObject({ id: order_id })
  const { final_fee } = await detail(order_id)
  const cart = await call<TableCart>(`user.store.table/tableShoppingCard?sid=${HOT_POT}&table_id=3`)
  expect(cart.unpaid_amount).toBe(final_fee)
  await pay(order_id)
  expect(await balance()).toBe(500 - Number(final_fee))
  await call('user.order.order/applyRefund', { id: order_id, reason: '点错' })
  // The refund is paid out by the clock. It goes to the friend who paid, and the balance of the
  // one who ordered must be the same as before.
  platform.clock.advance(2 * MINUTE)
  expect(await balance()).toBe(500)
  token = signIn(platform, TEST_USER.user)
  expect(await balance()).toBe(first)
})

it('sells what there is, at its hours, and takes back what was cancelled', async () => {
  const store = storeById(platform, KOPITIAM)
  const goods = storeById(platform, BURGERS)?.goods.find(row => !row.options && !row.combo && !row.buyLimit)
  if (!goods || !store) throw new Error('no plain goods')
  // Sets the stock on the platform's own object. Two of three are ordered, so one is left and
  // another two are refused.
  goods.stock = 3
  const add = (num: number) =>
    ask('user.store.goods/cart', { sid: BURGERS, goods_id: goods.id, sign: '+', num, option_id: '' })
  await add(2)
  await placeOrder(BURGERS)
  expect((await add(2)).msg).toBe('商品库存不足')
  platform.clock.advance(15 * MINUTE)
  // The balance isn't looked at. The request lets the platform catch up with the clock, which
  // gives back the stock of the order that ran out; reading goods.stock alone would not.
  await balance()
  expect(goods.stock).toBe(3)
  expect((await add(3)).code).toBe(1)

  const lunch = storeById(platform, 1)?.goods.findLast(({ options }) => !options)
  const addLunch = () =>
    ask('user.store.goods/cart', { sid: 1, goods_id: lunch?.id, sign: '+', num: 1, option_id: '' })
  expect((await addLunch()).code).toBe(1)
  // It is now 15:15, three quarters of an hour after lunch ends. The portion put in the cart at
  // 12:15 is still there, so the submit has to check the hours as well.
  platform.clock.advance(3 * 60 * MINUTE)
  expect((await addLunch()).msg).toMatch(/仅在10:30-14:30供应$/)
  await expect(placeOrder(1)).rejects.toThrow('仅在10:30-14:30供应')
})

it('begins with orders of every kind on more than one page', async () => {
  const page = async (number: number) =>
    (await call<{ orders: StoreOrderRow[] }>(`user.order.order/list?page=${number}`)).orders
  // One page alone need not show every status, so two are put together before the statuses are
  // compared.
  const rows = [...(await page(1)), ...(await page(2))]
  expect(rows.length).toBeGreaterThan(10)
  expect(new Set(rows.map(({ status }) => status))).toEqual(new Set([1, 2, 4, 5, 6]))
  expect(await balance()).toBe(28.5)
})
