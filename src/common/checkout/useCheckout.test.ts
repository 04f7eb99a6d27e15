import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { expectMoney } from '@/base/sent'
import { closePage, replacePage } from '@/platform/pages'
import { globalData } from '@/state'
import { ApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'
import { setLocationInfoToCache, setSubmitOrderChooseAddressId, setTokenToCache } from '@/utils/user-cache'
import { orderInProgress, recoverOrder } from './order-in-progress'
import { useCheckout } from './useCheckout'
import { useSeveralStores } from './useSeveralStores'
import { CHECKOUT_PAGE, CHECKOUT_POPUP } from './variant'

const { page, shown, ask } = vi.hoisted(() => ({
  page: { url: '/checkout', query: {} },
  shown: { hook: (_reason?: string) => {} },
  ask: vi.fn(),
}))
vi.mock('@/utils/request', async original => ({
  ...(await original<typeof import('@/utils/request')>()),
  default: { get: ask, post: ask },
}))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => page.query,
  onShow: (hook: () => void) => {
    shown.hook = hook
  },
}))
vi.mock('@/platform/pages', () => ({
  currentPage: () => page,
  replacePage: vi.fn(async () => {}),
  replaceAddress: () => {},
  closePage: vi.fn(),
}))
vi.mock('@/utils/toast')

const PREVIEW = 'api/user.order.orderCreate/index'
const SUBMIT = 'api/user.order.orderCreate/submit'
const SEVERAL_PREVIEW = 'api/user.order.orderCreate/oneTouchIndex'
const SEVERAL_SUBMIT = 'api/user.order.orderCreate/oneTouchSubmit'
const ORDERS = 'api/user.order.order/list'
const PACKS = 'api/user.mealRedpacket.meal_redpacket/mealRedpacket_build_virtual'
const ADDRESSES = 'api/user.member.address/list'
const MEMBER = 'api/user.discountCard.card/memberCenterInfo'

let answers: Record<string, () => unknown>
const calls: { path: string; body: Record<string, unknown> }[] = []
const bodies = (path: string) => calls.filter(call => call.path === path).map(({ body }) => body)

const address = (id: number) => ({
  id,
  address: `路${id}`,
  number: '1',
  realname: '陈',
  sex: '',
  mobile: '1',
})
const previewOf = (fields = {}, store = {}) => ({
  store: { title: '店', delivery_type: 3, delivery_mode: 2, is_in_business: 1, ...store },
  order: {
    final_fee_show: 27,
    total_fee_show: 27,
    deliveryTimes: {
      times: { a: { days: '今天', times: [{ time_cn: '12:00', total_delivery_price: 4 }] } },
      predict_year_day: '今天',
      predict_time_cn: '12:00',
    },
    member_choice: [{ name: '加急', fee: 2 }],
  },
  cart: { data: [] },
  address: address(1),
  mobile: '0123456789',
  isShowMemberChoice: true,
  redPackets: [{ id: 5, title: '红包', remark: '', discount: 3, condition: 0, day_cn: '' }],
  ...fields,
})

const lost = () => Promise.reject(new ApiError({ code: 0, msg: '连接错误', answered: false }))
const settle = () => vi.advanceTimersByTimeAsync(1000)
let scope = effectScope()
function closePages() {
  scope.stop()
  scope = effectScope()
}

async function open(variant = CHECKOUT_PAGE, query = {}, isClosed = () => false) {
  page.query = { sid: '7', ...query }
  const checkout = scope.run(() => useCheckout(variant, isClosed))
  if (!checkout) throw new Error('no checkout')
  checkout.pageLoad(page.query)
  await settle()
  return checkout
}

async function openSeveral(sids = '7,8') {
  page.query = { sids }
  const checkout = scope.run(useSeveralStores)
  if (!checkout) throw new Error('no checkout')
  checkout.pageLoad(page.query)
  await settle()
  return checkout
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  vi.resetAllMocks()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  setTokenToCache('token')
  calls.length = 0
  globalData.isAddAddress = false
  answers = {
    [PREVIEW]: () => previewOf(),
    [SUBMIT]: () => ({ order_id: 77 }),
    [ORDERS]: () => ({ orders: [{ id: 70, sid: 7, status: 1 }] }),
    [ADDRESSES]: () => ({ addresses: [address(1), address(2)] }),
    'api/user.store.store/isShopBusiness': () => [{}],
  }
  ask.mockImplementation(async (path: string, body: object = {}) => {
    calls.push({ path, body: { ...body } })
    const found = answers[path]
    if (!found) throw { code: 0, msg: '没有', data: [] }
    return found()
  })
})
afterEach(() => vi.useRealTimers())

it('orders once however often the button is tapped, at the price it shows', async () => {
  const checkout = await open()
  checkout.benefits.switchSurchargeFeeStatus(0)
  checkout.benefits.handleRedpacketClickEvent(0)
  expect(checkout.benefits.payablePrice.value).toBe('26.00')

  checkout.submitOrder()
  checkout.submitOrder()
  await settle()
  checkout.submitOrder()
  await settle()

  expect(bodies(SUBMIT)).toEqual([
    expect.objectContaining({
      redpacket_id: 5,
      member_choice: [{ status: true }],
      order_type: 1,
      address_id: 1,
    }),
  ])
  expect(checkout.submit.showSelectPayWayModal.value).toBe(true)
  checkout.submit.cancelPayEvent(false)
  expect(replacePage).toHaveBeenCalledExactlyOnceWith(page, '/order-page/takeout-order-detail/index?id=77')
})

it('opens on taking away what was chosen so at the store, priced once', async () => {
  const checkout = await open(CHECKOUT_POPUP, { orderType: 1, takesAway: 1 })
  expect(checkout.mode.orderTypeModeSelectCn.value).toBe('打包带走')
  expect(bodies(PREVIEW)).toEqual([expect.objectContaining({ order_type: 2, zitiType: 1 })])
})

it('keeps its way from one opening to the next unless the store page has changed it', async () => {
  const [delivery, pickup, packed] = [{ orderType: 0 }, { orderType: 1 }, { orderType: 1, takesAway: 1 }]
  const checkout = await open(CHECKOUT_POPUP, packed)
  const { orderTypeIndex, orderTypeModeSelectCn } = checkout.mode
  const reopen = async (query: object) => {
    checkout.pageLoad({ sid: '7', ...query })
    await settle()
    return orderTypeModeSelectCn.value
  }
  orderTypeIndex.value = 0
  expect(await reopen(packed)).toBe('骑手配送')
  expect(await reopen(pickup)).toBe('堂食用餐')
  orderTypeIndex.value = 2
  expect(await reopen(pickup)).toBe('打包带走')
  expect(await reopen(delivery)).toBe('骑手配送')
  orderTypeIndex.value = 2
  expect(await reopen(pickup)).toBe('打包带走')
  expect(await reopen({ orderType: 0, takesAway: 0 })).toBe('骑手配送')
  orderTypeIndex.value = 2
  expect(await reopen(delivery)).toBe('打包带走')
})

it('keeps what was chosen for a store from one page to the next until it is ordered', async () => {
  const [delivery, pickup] = [{ orderType: 0 }, { orderType: 1 }]
  const choices = async (query: object) => {
    const { mode, note, mobile } = await open(CHECKOUT_PAGE, query)
    return [mode.orderTypeModeSelectCn.value, note.value, mobile.value]
  }
  const first = await open(CHECKOUT_PAGE, delivery)
  first.mode.orderTypeIndex.value = 2
  first.note.value = '对花生过敏'
  first.mobile.value = '0198765432'
  await settle()
  expect(await choices(delivery)).toEqual(['打包带走', '对花生过敏', '0198765432'])
  // From a goods' page, which says nothing of the way
  expect(await choices({ type: 'seckill' })).toEqual(['打包带走', '对花生过敏', '0198765432'])
  expect(await choices({ sid: '8' })).toEqual(['骑手配送', '', '0123456789'])
  expect(await choices(pickup)).toEqual(['堂食用餐', '对花生过敏', '0198765432'])

  ;(await open(CHECKOUT_POPUP, pickup)).submitOrder()
  await settle()
  expect(await choices(delivery)).toEqual(['骑手配送', '', '0123456789'])
})

it.each([
  ['comes back to the popup', { orderType: 0 }, { orderType: 0 }, '打包带走'],
  ['comes back although the switch starts anew', { orderType: 1 }, { orderType: 0 }, '打包带走'],
  [
    'gives way to the same answer',
    { orderType: 0, takesAway: 0 },
    { orderType: 0, takesAway: 0 },
    '骑手配送',
  ],
])('the way of an app that the phone has ended %s', async (_, before, after, way) => {
  const popup = await open(CHECKOUT_POPUP, before)
  popup.mode.orderTypeIndex.value = 2
  popup.note.value = '少冰'
  await settle()
  const { mode, note } = await open(CHECKOUT_POPUP, after)
  expect([mode.orderTypeModeSelectCn.value, note.value]).toEqual([way, '少冰'])

  await open(CHECKOUT_PAGE).then(({ submitOrder }) => submitOrder())
  await settle()
  expect((await open(CHECKOUT_POPUP, { orderType: 0 })).note.value).toBe('')
})

it.each([
  ['return', 2],
  ['resume', 1],
])('prices an open popup anew on a %s to the app only', async (reason, prices) => {
  await open(CHECKOUT_POPUP, { orderType: 0 })
  shown.hook(reason)
  await settle()
  expect(bodies(PREVIEW)).toHaveLength(prices)
})

it('keeps the remark to several stores when another dish is added to their carts', async () => {
  const { note } = await openSeveral()
  note.value = '对花生过敏'
  await settle()
  expect((await openSeveral('8,7')).note.value).toBe('对花生过敏')
  expect((await openSeveral('8,9')).note.value).toBe('')
  // The shared checkout may hold one store alone, whose own form is another.
  ;(await open(CHECKOUT_PAGE, { sid: '8' })).note.value = '少冰'
  await settle()
  ;(await openSeveral('8')).note.value = '少辣'
  await settle()
  expect((await open(CHECKOUT_PAGE, { sid: '8' })).note.value).toBe('少冰')
})

describe('the form of an order', () => {
  const MALL = 'api/user.order.mall_order_create'
  const CART = { sid: '7' }
  const MEAL = { sid: '7', spellrice: 1 }
  const JOINED_MEAL = { sid: '7', spellrice: 1, spellrice_oid: 4 }
  const PARCEL = { sid: '7', orderType: 'poster_goods_mall' }
  const FORMS = [CART, MEAL, JOINED_MEAL, PARCEL]
  /** The remark of the one store's cart, of its group meals, its parcel and of several stores */
  const notes = async () => {
    const checkouts = []
    for (const query of FORMS) checkouts.push(await open(CHECKOUT_PAGE, query))
    const [cart, meal, joined, parcel] = checkouts
    const several = await openSeveral()
    return [cart, meal, joined, parcel?.post, several].map(checkout => checkout?.note.value)
  }
  const order = async (query: object) => {
    const checkout = await open(CHECKOUT_PAGE, query)
    if (checkout.mode.is_express.value) checkout.post.submitOrder()
    else checkout.submitOrder()
    await settle()
  }
  const orderSeveral = async () => {
    ;(await openSeveral()).submitOrder()
    await settle()
  }

  beforeEach(async () => {
    const times = [{ days: '明天', times: [{ sendtime: '12:00', endtime: '10:00' }] }]
    const spellrice = { times, days: ['明天'], predict_index: 0 }
    const preview = previewOf({ spellrice, spellrice_delivery_day: '明天' })
    Object.assign(answers, {
      [PREVIEW]: () => preview,
      [SEVERAL_PREVIEW]: () => ({ ...preview, stores: [{ ...preview.store, id: 7 }] }),
      [SEVERAL_SUBMIT]: () => ({ order_id: 78 }),
      [`${MALL}/indexBefore`]: () => [{ goods_list: [], total_price: 9 }],
      [`${MALL}/createOrder`]: () => ({ data: { id: 79 } }),
    })
    for (const [place, query] of FORMS.entries()) {
      const { note, post, mode } = await open(CHECKOUT_PAGE, query)
      if (mode.is_express.value) post.note.value = `${place}`
      else note.value = `${place}`
    }
    ;(await openSeveral()).note.value = '4'
    await settle()
  })

  it.each([
    ['of a cart', () => order(CART), ['', '1', '2', '3', '4']],
    ['of a group meal', () => order(MEAL), ['0', '', '2', '3', '4']],
    ['of a meal that is joined', () => order(JOINED_MEAL), ['0', '1', '', '3', '4']],
    ['of a parcel', () => order(PARCEL), ['0', '1', '2', '', '4']],
    ['of several stores, and those of their carts', orderSeveral, ['', '1', '2', '3', '']],
  ])('ends with its own order alone: %s', async (_, send, left) => {
    await send()
    expect(await notes()).toEqual(left)
  })

  it.each([
    ['a cart', () => open(CHECKOUT_PAGE, CART), PREVIEW, ['', '1', '2', '3', '4']],
    ['a parcel', () => open(CHECKOUT_PAGE, PARCEL), `${MALL}/indexBefore`, ['0', '1', '2', '', '4']],
    ['several stores', openSeveral, SEVERAL_PREVIEW, ['0', '1', '2', '3', '']],
  ])('is forgotten with a refused price of %s, not with a lost one', async (_, openForm, price, left) => {
    const answer = answers[price] ?? lost
    answers[price] = lost
    await openForm()
    closePages()
    answers[price] = answer
    expect(await notes()).toEqual(['0', '1', '2', '3', '4'])
    answers[price] = () => Promise.reject(new ApiError({ code: 0, msg: '本店暂停打包带走' }))
    await openForm()
    expect(closePage).toHaveBeenCalledOnce()
    closePages()
    answers[price] = answer
    expect(await notes()).toEqual(left)
  })

  it('ends when its order is found again at the store, whatever kind it was', async () => {
    answers[SUBMIT] = lost
    answers[ORDERS] = () => ({ orders: [{ id: 70, sid: 7, status: 1 }] })
    const checkout = await open(CHECKOUT_PAGE, MEAL)
    answers[ORDERS] = lost
    checkout.submitOrder()
    await settle()
    answers[ORDERS] = () => ({ orders: [{ id: 71, sid: 7, status: 1 }] })
    await recoverOrder(7)
    expect(await notes()).toEqual(['0', '', '2', '3', '4'])
  })
})

describe('the address of an order', () => {
  const addressOf = async (sid: string) => (await open(CHECKOUT_PAGE, { sid })).addresses.delivery.value?.id

  it('is the one chosen on the home as long as the home shows it, orders or not', async () => {
    setLocationInfoToCache({ lat: 3, lng: 101, address: '外婆家', addressId: 2 })
    expect(await addressOf('7')).toBe(2)
    ;(await open()).submitOrder()
    await settle()
    expect(await addressOf('8')).toBe(2)
    // Its text is found anew.
    setLocationInfoToCache({ lat: 3, lng: 101, address: '孟沙' })
    expect(await addressOf('8')).toBe(2)
    // The phone finds itself at the office.
    setLocationInfoToCache({ lat: 3.1, lng: 101.6 })
    expect(await addressOf('8')).toBe(1)
  })

  it('closes no checkout twice that the server has refused for it', async () => {
    setLocationInfoToCache({ lat: 3, lng: 101, address: '外婆家', addressId: 2 })
    answers[PREVIEW] = () =>
      bodies(PREVIEW).at(-1)?.address_id
        ? Promise.reject(new ApiError({ code: 0, msg: '超出配送范围' }))
        : previewOf()
    await open()
    expect(closePage).toHaveBeenCalledOnce()
    expect([await addressOf('7'), vi.mocked(closePage).mock.calls.length]).toEqual([1, 1])
  })
})

it('keeps its extras, and what it is paid with, until it is ordered', async () => {
  const { benefits } = await open()
  benefits.switchSurchargeFeeStatus(0)
  benefits.handleRedpacketClickEvent(0)
  await settle()
  const amounts = (await open()).benefits.amounts.value
  expect(amounts).toEqual(benefits.amounts.value)
  ;(await open()).submitOrder()
  await settle()
  expect((await open()).benefits.amounts.value).not.toEqual(amounts)
})

it('keeps the time of a group meal for another dish', async () => {
  const slots = ['11:30', '12:30'].map(sendtime => ({ sendtime, endtime: '10:00' }))
  const spellrice = { times: [{ days: '明天', times: slots }], days: ['明天'], predict_index: 0 }
  answers[PREVIEW] = () => previewOf({ spellrice })
  const openMeal = (spellrice_id: number) => open(CHECKOUT_PAGE, { spellrice: 1, spellrice_id })
  const first = await openMeal(4)
  first.times.handleChooseTimeModalConfirmEvent({ value: '明天 12:30', date: '明天', timeIndex: 1 })
  await settle()
  expect((await openMeal(5)).submitRequest().spellrice_time).toBe(JSON.stringify(slots[1]))
})

it('shows a remark that comes with the last price before it is ordered', async () => {
  const checkout = await open()
  const { order, ...answer } = previewOf()
  answers[PREVIEW] = () => ({ ...answer, order: { ...order, note: '少冰' } })
  checkout.submitOrder()
  await settle()
  expect([checkout.note.value, bodies(SUBMIT)]).toEqual(['少冰', []])
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toMatchObject([{ note: '少冰' }])
})

it('closes no store page whose sheet was closed before its price was refused', async () => {
  let isClosed = true
  answers[PREVIEW] = () => previewOf({}, { is_in_business: 0 })
  const checkout = await open(CHECKOUT_POPUP, {}, () => isClosed)
  answers[PREVIEW] = () => Promise.reject(new ApiError({ code: 0, msg: '商品已下架' }))
  checkout.getPageData()
  await settle()
  expect([vi.mocked(showModal).mock.calls, vi.mocked(closePage).mock.calls]).toEqual([[], []])

  isClosed = false
  checkout.pageLoad({ sid: '7' })
  await settle()
  expect(showModal).toHaveBeenCalledOnce()
  expect(closePage).toHaveBeenCalledOnce()
})

it.each([
  ['the store has shut', previewOf({}, { is_in_business: 0 })],
  ['it is sold at the brand only', previewOf({ is_api: 1 })],
])('orders nothing from a sheet that was closed when the last price says that %s', async (_, answer) => {
  let isClosed = false
  const checkout = await open(CHECKOUT_POPUP, {}, () => isClosed)
  answers[PREVIEW] = () => answer
  checkout.submitOrder()
  isClosed = true
  await settle()
  expect([bodies(PREVIEW).length, bodies(SUBMIT), vi.mocked(closePage).mock.calls]).toEqual([2, [], []])
})

it('delivers nothing that was to be taken away from a store that only serves', async () => {
  answers[PREVIEW] = () => previewOf({}, { selfpickup_type: 2 })
  const checkout = await open(CHECKOUT_PAGE, { orderType: 1, takesAway: 1 })
  expect(checkout.mode.orderTypeModeSelectCn.value).toBe('堂食用餐')
})

it('sends a parcel without the proposed remark that the user has deleted', async () => {
  const mall = 'api/user.order.mall_order_create'
  answers[`${mall}/indexBefore`] = () => [{ goods_list: [], total_price: 9, note: '轻放' }]
  answers[`${mall}/createOrder`] = () => ({ data: { id: 78 } })
  const { post } = await open(CHECKOUT_PAGE, { orderType: 'poster_goods_mall' })
  expect(post.note.value).toBe('轻放')
  post.note.value = ''
  post.submitOrder()
  await settle()
  expect(bodies(`${mall}/createOrder`)).toEqual([{ sid: '7', address_id: 1, jielong_id: 0, remark: '' }])
})

it('says why the server refuses, and lets the user try again', async () => {
  const checkout = await open()
  answers[SUBMIT] = () => Promise.reject(new ApiError({ code: 0, msg: '店铺已打烊' }))
  checkout.submitOrder()
  await settle()
  expect(showToast).toHaveBeenCalledWith({ title: '店铺已打烊' })
  expect([checkout.refusal.value, checkout.isSubmitOrder.value]).toEqual(['店铺已打烊', true])
  // It may have been about anything that was sent.
  checkout.note.value = '少冰'
  expect(checkout.refusal.value).toBe('')
})

it('looks for the order after a lost answer before it sends another', async () => {
  const checkout = await open()
  Object.assign(answers, { [SUBMIT]: lost, [ORDERS]: lost })
  checkout.submitOrder()
  await settle()
  expect(showModal).toHaveBeenCalledOnce()
  expect(checkout.submit.orderId.value).toBe(0)

  // The cart may be empty by now: back in the app, its price would say so and close the checkout.
  shown.hook()
  await settle()
  expect(bodies(PREVIEW)).toHaveLength(2)

  answers[ORDERS] = () => ({
    orders: [
      { id: 70, sid: 7, status: 1 },
      { id: 12, sid: 7, status: 1 },
    ],
  })
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toHaveLength(1)
  // What it holds may differ from what the screen shows by now.
  expect(checkout.submit.showSelectPayWayModal.value).toBe(false)
  expect(replacePage).toHaveBeenCalledExactlyOnceWith(page, '/order-page/takeout-order-detail/index?id=12')
})

it.each([
  ['prices the order when none was placed', [70], false],
  ['opens the order that was placed after all', [70, 12], true],
])('another try after a lost submit and a lost price %s', async (_, ids, opens) => {
  const checkout = await open()
  answers[SUBMIT] = lost
  checkout.submitOrder()
  await settle()
  answers[PREVIEW] = lost
  checkout.submitOrder()
  await settle()
  expect(checkout.isLost.value).toBe(true)

  answers[PREVIEW] = () => previewOf()
  answers[ORDERS] = () => ({ orders: ids.map(id => ({ id, sid: 7, status: 1 })) })
  await checkout.retryPrice()
  await settle()
  expect([checkout.isLost.value, vi.mocked(replacePage).mock.calls.length]).toEqual([opens, opens ? 1 : 0])
})

it('opens the lost order when the checkout is opened anew and its cart is gone', async () => {
  Object.assign(answers, { [SUBMIT]: lost })
  const checkout = await open()
  answers[ORDERS] = lost
  checkout.submitOrder()
  await settle()

  answers[ORDERS] = () => ({ orders: [{ id: 12, sid: 7, status: 1 }] })
  answers[PREVIEW] = () => Promise.reject(new ApiError({ code: 0, msg: '购物车是空的' }))
  vi.mocked(showModal).mockClear()
  await open()
  expect(replacePage).toHaveBeenCalledExactlyOnceWith(page, '/order-page/takeout-order-detail/index?id=12')
  expect(showModal).not.toHaveBeenCalled()
})

it('shows the price of the newest choices, whatever order the answers arrive in', async () => {
  const checkout = await open()
  const waiting: ((preview: unknown) => void)[] = []
  answers[PREVIEW] = () => new Promise(resolve => waiting.push(resolve))
  checkout.handleAddressClickEvent(1)
  checkout.handleAddressClickEvent(0)
  await settle()
  expect(checkout.isSubmitOrder.value).toBe(false)

  waiting[1]?.(previewOf({ mobile: 'new' }))
  await settle()
  waiting[0]?.(previewOf({ mobile: 'old' }))
  await settle()
  expect(checkout.mobile.value).toBe('new')
  expect(checkout.isSubmitOrder.value).toBe(true)
})

it('keeps a typed phone and a chosen red packet through a new price', async () => {
  const checkout = await open(CHECKOUT_PAGE, { orderType: '1' })
  checkout.mobile.value = '13812345678'
  checkout.benefits.handleRedpacketClickEvent(0)
  checkout.getPageData()
  await settle()
  expect(checkout.mobile.value).toBe('13812345678')
  expect(checkout.benefits.redPacket.value?.id).toBe(5)
})

it('takes off what was chosen as long as the server offers it, whatever its condition counts', async () => {
  const benefit = { id: 5, title: '红包', remark: '', discount: 3, condition: 40, day_cn: '' }
  answers[PREVIEW] = () => previewOf({ redPackets: [benefit], coupons: [benefit] })
  const checkout = await open()
  checkout.benefits.handleRedpacketClickEvent(0)
  checkout.benefits.handleCouponClickEvent(0)
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toEqual([expect.objectContaining({ redpacket_id: 5, coupon_id: 5 })])
})

it('shows the new price when a chosen red packet is gone, and orders nothing yet', async () => {
  const checkout = await open()
  checkout.benefits.handleRedpacketClickEvent(0)
  answers[PREVIEW] = () => previewOf({ redPackets: [] })
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toEqual([])
  expect(checkout.benefits.payablePrice.value).toBe('27.00')
})

it('applies the voucher to use at once as soon as it is offered, and lets the user choose another', async () => {
  const coupons = [8, 9].map(id => ({ id, title: '券', discount: 2, condition: 0 }))
  const checkout = await open()
  answers[PREVIEW] = () => previewOf({ coupons, tuangouquan_id: 8 })
  checkout.getPageData()
  await settle()
  expect(checkout.benefits.coupon.value?.id).toBe(8)
  checkout.benefits.handleCouponClickEvent(1)
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toEqual([expect.objectContaining({ coupon_id: 9 })])
})

it('pays with the voucher that is bought with the order, whatever was chosen on an earlier visit', async () => {
  const coupons = [8, 9].map(id => ({ id, title: '券', discount: 2, condition: 0 }))
  answers[PREVIEW] = () => previewOf({ coupons })
  ;(await open()).benefits.handleCouponClickEvent(1)
  await settle()
  answers[PREVIEW] = () => previewOf({ coupons, tuangouquan_id: 8 })
  const checkout = await open(CHECKOUT_PAGE, { use_tuangouquan_place_order_at_once_id: 3 })
  expect(checkout.benefits.coupon.value?.id).toBe(8)
})

describe('the time of an order', () => {
  const timedPreview = (predicted: string, slots: string[]) => {
    const { order, ...answer } = previewOf()
    const times = slots.map(time_cn => ({ time_cn, total_delivery_price: 4 }))
    const deliveryTimes = { times: { a: { days: '今天', times } }, predict_year_day: '今天' }
    return { ...answer, order: { ...order, deliveryTimes: { ...deliveryTimes, predict_time_cn: predicted } } }
  }

  it.each([
    ['goes through when it has moved a little', '12:40', 1],
    ['is shown first when it has moved by two hours', '14:00', 0],
  ])('that is predicted %s', async (_, later, sent) => {
    let predicted = '12:00'
    answers[PREVIEW] = () => timedPreview(predicted, ['12:00', '13:00'])
    const checkout = await open()
    predicted = later
    checkout.submitOrder()
    await settle()
    expect([checkout.times.time.value.text, bodies(SUBMIT).length]).toEqual([`今天 ${later}`, sent])
    checkout.submitOrder()
    await settle()
    expect(bodies(SUBMIT)).toHaveLength(1)
  })

  it.each([
    ['no slot when it comes with a batch', 0, '明天 18:00', 1],
    ['the batch when another one takes its place', 0, '明天 21:30', 0],
    ['the slot when it is picked up', 1, '明天 18:00', 0],
  ])('is compared by %s', async (_, way, laterBatch, sent) => {
    answers['api/user.order.cut_time/getOpen'] = () => ({ data: 1 })
    const checkout = await open(CHECKOUT_PAGE, { orderType: way })
    checkout.times.takeBatch(2, '明天 18:00')
    answers[PREVIEW] = () => {
      checkout.times.takeBatch(2, laterBatch)
      return timedPreview('14:00', ['14:00'])
    }
    checkout.submitOrder()
    await settle()
    expect(bodies(SUBMIT)).toHaveLength(sent)
  })

  it('is the predicted one, wherever that stands in its day', async () => {
    answers[PREVIEW] = () => timedPreview('13:00', ['12:00', '13:00'])
    const checkout = await open()
    expect(bodies(PREVIEW)).toEqual([expect.objectContaining({ predict_index: 0 })])
    checkout.submitOrder()
    await settle()
    expect(bodies(SUBMIT)).toEqual([expect.objectContaining({ predict_day_cn: '今天', predict_index: 1 })])
  })

  it.each([
    ['one store', () => open(), PREVIEW, SUBMIT],
    ['several stores', openSeveral, SEVERAL_PREVIEW, SEVERAL_SUBMIT],
  ])(
    'goes to %s with the chosen day, whatever day the price predicts',
    async (_, openCheckout, price, sent) => {
      const preview = previewOf()
      const { times } = preview.order.deliveryTimes
      Object.assign(times, { b: { ...times.a, days: '明天' } })
      answers[price] = () => ({ ...preview, stores: [{ ...preview.store, id: 7 }] })
      answers[sent] = () => ({ order_id: 77 })
      const checkout = await openCheckout()
      checkout.times.handleChooseTimeModalConfirmEvent({ value: '明天 12:00', date: '明天', timeIndex: 0 })
      await settle()
      checkout.submitOrder()
      await settle()
      expect(checkout.times.time.value.text).toBe('明天 12:00')
      expect(bodies(sent)).toEqual([expect.objectContaining({ predict_day_cn: '明天', predict_index: 0 })])
    },
  )

  it('is priced for its own day when the page opens again', async () => {
    const preview = previewOf()
    const { times } = preview.order.deliveryTimes
    Object.assign(times, { b: { ...times.a, days: '明天' } })
    answers[PREVIEW] = () => preview
    const checkout = await open()
    checkout.times.handleChooseTimeModalConfirmEvent({ value: '明天 12:00', date: '明天', timeIndex: 0 })
    await settle()
    await open()
    expect(bodies(PREVIEW).at(-1)).toMatchObject({ predict_day_cn: '明天' })
  })

  it('takes the refusal of an earlier one away', async () => {
    answers[PREVIEW] = () => timedPreview('12:00', ['12:00', '13:00'])
    const checkout = await open()
    answers[SUBMIT] = () => Promise.reject(new ApiError({ code: 0, msg: '该时间段已满' }))
    checkout.submitOrder()
    await settle()
    expect(checkout.refusal.value).toBe('该时间段已满')
    checkout.times.handleChooseTimeModalConfirmEvent({ value: '今天 13:00', date: '今天', timeIndex: 1 })
    await settle()
    expect(checkout.refusal.value).toBe('')
  })

  it.each([
    ['', '12:00', 0, '13:00'],
    [', also when its place is priced anew', '13:00', 1, '12:00'],
  ])(
    'is told when the chosen one is gone, and goes out as shown then%s',
    async (_, time, timeIndex, left) => {
      answers[PREVIEW] = () => timedPreview('12:00', ['12:00', '13:00'])
      const checkout = await open()
      const choice = { value: `今天 ${time}`, date: '今天', timeIndex }
      checkout.times.handleChooseTimeModalConfirmEvent(choice)
      await settle()
      answers[PREVIEW] = () => timedPreview(left, [left])
      checkout.submitOrder()
      await settle()
      expect(bodies(SUBMIT)).toEqual([])
      expect(checkout.times.time.value.text).toBe(`今天 ${left}`)
      expect(showToast).toHaveBeenLastCalledWith({ title: '所选时间已不可约，请重新选择' })
      checkout.submitOrder()
      await settle()
      expect(bodies(SUBMIT)).toHaveLength(1)
    },
  )
})

const appointment = { date_time_text: '明天上午', date: '明天', timeIndex: 0, dateIndex: 0, time: '9' }
const PHOTOS = [{ title: '门口', max: 1, require: 0, fileList: [{ url: 'a.jpg' }] }]
const PICKUP_ONLY = { delivery_type: 2 }
it.each([
  ['a rider', {}, [0], undefined, [1, 1], PHOTOS],
  ['a pickup', {}, [1], undefined, [2, 2], []],
  ['a pickup at an appointment', {}, [1], appointment, [2, 1], []],
  ['a rider after all', {}, [1, 2, 0], undefined, [1, 1], PHOTOS],
  ['a store without riders', PICKUP_ONLY, [0], undefined, [1, 2], PHOTOS],
  ['another way there', PICKUP_ONLY, [1], undefined, [2, 2], PHOTOS],
] as const)('orders room service by %s', async (_, store, tabs, time, [priced, ordered], imageSet) => {
  answers[PREVIEW] = () => previewOf({}, { is_room_service_open: 1, imageSet: PHOTOS, ...store })
  const checkout = await open()
  for (const tab of tabs) {
    if (tab === checkout.mode.orderTypeIndex.value) continue
    checkout.mode.orderTypeIndex.value = tab
    checkout.orderTypeSwitchChangeEvent({ item: checkout.mode.orderTypeModeSelectCn.value })
  }
  checkout.times.chooseTime()
  expect(checkout.times.showRoomServiceSelectTimeModal.value).toBe(true)
  if (time) checkout.handleChooseRoomServiceTimeModalConfirmEvent(time)
  await settle()
  checkout.submitOrder()
  await settle()
  expect(bodies(PREVIEW).at(-1)).toMatchObject({ order_type: priced })
  expect(bodies(SUBMIT)).toEqual([
    expect.objectContaining({ order_type: ordered, room_service_params: time ?? [], imageSet }),
  ])
})

/** The hours that a store's people can come at tomorrow morning */
function offerAppointments(...starts: string[]) {
  const times = starts.map(start => ({
    start,
    end: `${Number(start.slice(0, 2)) + 1}:00`,
    status: 1,
    half: 1,
  }))
  const days = [{ date: '明天', date_day: '', week_text: '', times }]
  answers[PREVIEW] = () => previewOf({}, { is_room_service_open: 1, appointment_times_arr: days })
}

it.each([
  [
    'keeps its name while its place moves',
    ['10:00'],
    [{ ...appointment, timeIndex: 0, time: '10:00-11:00' }],
  ],
  ['is told when it is gone', ['11:00'], []],
])('an appointment %s', async (_, left, sent) => {
  offerAppointments('09:00', '10:00')
  const checkout = await open()
  checkout.handleChooseRoomServiceTimeModalConfirmEvent({ ...appointment, timeIndex: 1, time: '10:00-11:00' })
  await settle()
  offerAppointments(...left)
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toEqual(
    sent.map(room_service_params => expect.objectContaining({ room_service_params })),
  )
})

it('an appointment belongs to the way that it was made for', async () => {
  offerAppointments('09:00')
  const checkout = await open(CHECKOUT_POPUP)
  const chooseWay = async (tab: number) => {
    checkout.mode.orderTypeIndex.value = tab
    checkout.orderTypeSwitchChangeEvent({ item: checkout.mode.orderTypeModeSelectCn.value })
    await settle()
  }
  await chooseWay(1)
  checkout.handleChooseRoomServiceTimeModalConfirmEvent({ ...appointment, time: '09:00-10:00' })
  await settle()
  // The phone has ended the app: the way comes back, and the appointment with it.
  expect((await open(CHECKOUT_POPUP)).times.room_service_time_text.value).toBe('明天上午')
  expect(checkout.times.room_service_time_text.value).toBe('明天上午')
  for (const tab of [0, 1]) await chooseWay(tab)
  expect(checkout.times.room_service_time_text.value).toBe('')
})

it('lets the user bring the laundry without a delivery fee', async () => {
  const preview = previewOf({ is_clothes: 1 })
  answers[PREVIEW] = () => ({ ...preview, order: { ...preview.order, delivery_fee: 4 } })
  const checkout = await open(CHECKOUT_PAGE, { orderType: '1' })
  expect(checkout.benefits.payablePrice.value).toBe('23.00')
})

it('keeps the choice of a free order in another mode', async () => {
  answers['api/user.store.store/getRechargeFreChargeStatus'] = () => ({ status: true, rechargeMul: 3 })
  const checkout = await open()
  checkout.benefits.setRechargeExemptionPrice(true)
  checkout.mode.orderTypeIndex.value = 1
  checkout.orderTypeSwitchChangeEvent({ item: '堂食用餐' })
  await settle()
  expect(checkout.submitRequest()).toMatchObject({ select_recharge_exemption_price: 1 })
})

it('does not buy a pack that is no longer offered', async () => {
  const offer = { data: [{}], is_show_in_order_page: 1, new_person_price: 9.9 }
  answers[PACKS] = () => ({ ...offer, can_buy_meal_redpacket: true })
  const checkout = await open()
  checkout.benefits.choosePack({ kind: 'package' })
  expect(checkout.benefits.payablePrice.value).toBe('36.90')

  answers[PACKS] = () => ({ ...offer, can_buy_meal_redpacket: false })
  shown.hook()
  await settle()
  expect(checkout.benefits.payablePrice.value).toBe('27.00')
  expect(checkout.submitRequest()).toMatchObject({ buy_mealredpacket: 0 })
})

it('asks twice for a store that only packs, and no more', async () => {
  answers[PREVIEW] = () => previewOf({}, { delivery_type: 2, selfpickup_type: 1 })
  const checkout = await open()
  expect(bodies(PREVIEW).map(({ zitiType }) => zitiType)).toEqual([2, 1])
  expect(checkout.mode.orderTypeModeSelectCn.value).toBe('打包带走')
})

it.each([
  ['page', CHECKOUT_PAGE],
  ['popup', CHECKOUT_POPUP],
])(
  'delivers to an address that was added from the %s, and then to where the user says',
  async (_, variant) => {
    const checkout = await open(variant)
    checkout.openAddresses()
    await settle()
    checkout.addresses.addEditAddressEvent()
    globalData.isAddAddress = true
    answers[ADDRESSES] = () => ({ addresses: [address(1), address(3), address(2)] })
    shown.hook()
    await settle()
    expect(bodies(PREVIEW).at(-1)).toMatchObject({ address_id: 3 })
    expect((await open(variant, { sid: '8' })).addresses.currentSelectAddressId.value).toBe(3)

    checkout.handleAddressClickEvent(0)
    await settle()
    checkout.getPageData()
    await settle()
    expect(checkout.addresses.delivery.value?.id).toBe(1)
  },
)

it('orders to no earlier address before the added one has come', async () => {
  const checkout = await open()
  checkout.openAddresses()
  await settle()
  checkout.addresses.addEditAddressEvent()
  globalData.isAddAddress = true
  answers[ADDRESSES] = lost
  shown.hook()
  await settle()
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toEqual([])
  answers[ADDRESSES] = () =>
    new Promise(resolve => setTimeout(resolve, 9000, { addresses: [address(1), address(3)] }))
  checkout.retryPrice()
  checkout.submitOrder()
  await vi.advanceTimersByTimeAsync(20_000)
  // It is seen before anything goes there.
  expect([checkout.addresses.delivery.value?.id, bodies(SUBMIT)]).toEqual([3, []])
  checkout.submitOrder()
  await settle()
  expect(bodies(SUBMIT)).toMatchObject([{ address_id: 3 }])
})

it('takes an added address also when an older list arrives while it is being written', async () => {
  const checkout = await open(CHECKOUT_POPUP)
  let answerOld: (list: object) => void = () => {}
  answers[ADDRESSES] = () => new Promise(resolve => (answerOld = resolve))
  checkout.openAddresses()
  checkout.addresses.addEditAddressEvent()
  answerOld({ addresses: [address(1), address(2)] })
  await settle()

  globalData.isAddAddress = true
  answers[ADDRESSES] = () => ({ addresses: [address(1), address(2), address(3)] })
  shown.hook()
  await settle()
  expect(checkout.addresses.delivery.value?.id).toBe(3)
})

it.each([
  ['refused', () => Promise.reject(new ApiError({ code: 0, msg: '系统繁忙' }))],
  ['without `addresses`', () => ({})],
  ['never answered', () => new Promise(() => {})],
])('orders to the address that the price names when the address list is %s', async (_, answer) => {
  answers[ADDRESSES] = answer
  const checkout = await open()
  await vi.advanceTimersByTimeAsync(3000)
  expect([checkout.addresses.delivery.value?.id, checkout.isSubmitOrder.value]).toEqual([1, true])
  checkout.submitOrder()
  await vi.advanceTimersByTimeAsync(4000)
  expect([bodies(SUBMIT).length, vi.mocked(showModal).mock.calls]).toEqual([1, []])
})

it('returns to the address chosen before when the list comes after the price', async () => {
  setSubmitOrderChooseAddressId(2)
  let answerLate: (list: object) => void = () => {}
  answers[ADDRESSES] = () => new Promise(resolve => (answerLate = resolve))
  const checkout = await open()
  await vi.advanceTimersByTimeAsync(3000)
  expect(checkout.addresses.delivery.value?.id).toBe(1)
  answerLate({ addresses: [address(1), address(2)] })
  await settle()
  expect(checkout.addresses.delivery.value?.id).toBe(2)
  expect(bodies(PREVIEW).at(-1)).toMatchObject({ address_id: 2 })
})

it('leaves the chosen address alone when the server refuses and its list has no `addresses`', async () => {
  const checkout = await open()
  checkout.handleAddressClickEvent(1)
  await settle()
  answers[ADDRESSES] = () => ({})
  answers[SUBMIT] = () => Promise.reject(new ApiError({ code: 0, msg: '店铺已打烊' }))
  checkout.submitOrder()
  await settle()
  expect(checkout.addresses.delivery.value?.id).toBe(2)
})

it('keeps the checkout with all that was chosen when a price is lost, and prices it on another try', async () => {
  const checkout = await open()
  checkout.note.value = '不要辣'
  answers[PREVIEW] = lost
  checkout.handleAddressClickEvent(1)
  await settle()
  expect([checkout.isLost.value, checkout.note.value]).toEqual([true, '不要辣'])
  expect(checkout.addresses.delivery.value?.id).toBe(2)
  expect(showModal).not.toHaveBeenCalled()
  expect(closePage).not.toHaveBeenCalled()

  answers[PREVIEW] = () => previewOf()
  checkout.getPageData()
  await settle()
  expect([checkout.isLost.value, checkout.isSubmitOrder.value]).toEqual([false, true])
})

it('offers the login to a guest who has declined it, and prices the order after it', async () => {
  answers[PREVIEW] = () => {
    throw new ApiError({ code: -1, msg: '请重新登录', data: [] })
  }
  const checkout = await open()
  expect([checkout.obstacle.value, checkout.preview.value]).toEqual(['login', null])

  answers[PREVIEW] = () => previewOf()
  shown.hook()
  await settle()
  expect([checkout.obstacle.value, checkout.isSubmitOrder.value]).toEqual([undefined, true])
})

it('leaves the order of a checkout that was closed during its submit to the cart', async () => {
  let answer = (_: unknown) => {}
  answers[SUBMIT] = () =>
    new Promise(resolve => {
      answer = resolve
    })
  const visit = effectScope()
  const checkout = visit.run(() => useCheckout(CHECKOUT_PAGE))
  checkout?.pageLoad({ sid: '7' })
  await settle()
  checkout?.submitOrder()
  await settle()
  visit.stop()
  expect(orderInProgress(7)).toEqual({})
  answer({ order_id: 77 })
  await settle()
  expect(orderInProgress(7)).toEqual({ orderId: 77 })
  expect(replacePage).not.toHaveBeenCalled()
})

it.each([
  ['rests', () => previewOf({}, { is_rest: 1 }), '当前店铺正在休息'],
  ['cannot be priced', () => Promise.reject({ code: 0, msg: '购物车为空', data: [] }), '购物车为空'],
])('goes back when the store %s', async (_, answer, content) => {
  answers[PREVIEW] = answer
  await open()
  expect(showModal).toHaveBeenCalledExactlyOnceWith({ title: '提示', content }, page)
  expect(closePage).toHaveBeenCalledOnce()
})

const OWN_RIDERS = { delivery_mode: 1 }
it.each([
  ['holds a card', true, {}, [], 1],
  ['holds a card and eats there', true, {}, [1], 0],
  ['holds a card and changes back to a rider', true, {}, [1, 0], 1],
  ['holds a card and finds the store delivering', true, OWN_RIDERS, [], 1],
  ['holds a card and has the store deliver', true, OWN_RIDERS, [1, 0], 0],
  ['holds none', false, {}, [], -1],
  ['holds none and eats there', false, {}, [1], -1],
  ['holds none and has seen the price of a rider', false, {}, [1, 0, 1], 1],
])('asks for the rate of who %s', async (_, hasCard, store, tabs, is_takeout) => {
  answers[MEMBER] = () => ({ memberInfo: hasCard ? { deadline: Date.now() } : undefined })
  answers[PREVIEW] = () => previewOf({}, store)
  const checkout = await open()
  for (const tab of tabs) {
    checkout.mode.orderTypeIndex.value = tab
    checkout.orderTypeSwitchChangeEvent({ item: checkout.mode.orderTypeModeSelectCn.value })
  }
  await settle()
  expect(bodies(PREVIEW).at(-1)).toMatchObject({ is_takeout })
})

describe.each([
  ['before the price', 0],
  ['after the price', 500],
])('a card known %s', (_, delay) => {
  it.each([
    ['taken away from a store without riders', { delivery_type: 2 }, { takesAway: 1 }, 0],
    ['brought by a store that has stopped pickups', { delivery_type: 1 }, { orderType: 1 }, 1],
  ])('has the rate of an order %s', async (_, store, query, is_takeout) => {
    answers[MEMBER] = async () => {
      await new Promise(resolve => setTimeout(resolve, delay))
      return { memberInfo: { deadline: Date.now() } }
    }
    answers[PREVIEW] = async () => {
      await new Promise(resolve => setTimeout(resolve, 100))
      return previewOf({}, store)
    }
    const checkout = await open(CHECKOUT_PAGE, query)
    expect(bodies(PREVIEW).at(-1)).toMatchObject({ is_takeout })
    checkout.submitOrder()
    await settle()
    expect(bodies(SUBMIT)).toEqual([expect.objectContaining({ is_takeout })])
  })
})

it('asks for the photos again when only riders are left', async () => {
  const store = { is_room_service_open: 1, imageSet: PHOTOS }
  answers[PREVIEW] = () => previewOf({}, store)
  const checkout = await open()
  checkout.mode.orderTypeIndex.value = 1
  answers[PREVIEW] = () => previewOf({}, { ...store, delivery_type: 1 })
  checkout.orderTypeSwitchChangeEvent({ item: '堂食用餐' })
  expect(checkout.submitRequest()).toMatchObject({ imageSet: [] })
  await settle()
  expect(checkout.submitRequest()).toMatchObject({ imageSet: PHOTOS })
})

it('says that the carts of several stores were emptied elsewhere', async () => {
  answers[SEVERAL_PREVIEW] = () => ({ ...previewOf(), stores: [] })
  await openSeveral()
  const content = '购物车是空的，请先选择商品'
  expect(showModal).toHaveBeenCalledExactlyOnceWith({ title: '提示', content }, page)
})

it('knows the same dishes again in whatever order they and their stores were put into the carts', async () => {
  const carts = [7, 8].map(id => ({
    ...previewOf().store,
    id,
    cart: { data: [[1, 2].map(dish => ({ goods_id: 10 * id + dish, option_id: 0, num: 1 }))] },
  }))
  answers[SEVERAL_PREVIEW] = () => ({ ...previewOf(), stores: carts })
  answers[SEVERAL_SUBMIT] = () => ({ order_id: 78 })
  ;(await openSeveral()).submitOrder()
  await settle()
  expectMoney({ id: 78, orderType: 'one_touch' }, 'wallet')
  closePages()

  carts.reverse()
  for (const { cart } of carts) cart.data[0]?.reverse()
  ;(await openSeveral('8,7')).submitOrder()
  await settle()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe('上次的订单可能已经支付。是否重新下单？')
})
