/*
 * Checks the path and body that the order and payment calls hand to the request client. The
 * client's default export is replaced by two mocks, wire.get and wire.post, while its other
 * exports, such as outgoing, stay real. Calls that come back wrapped are started with transmit()
 * before the mock is inspected. The app state is replaced by one object whose appMode a test sets
 * before it calls, which decides the payment path.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { confirmPayApi, getCheckOutCounterInfoApi, getCheckOutCounterInfoNoLoginApi } from '@/api/pay'
import { getOrderPreInfoApi, submitOneTouchOrderApi, submitOrderApi, submitTangshiOrderApi } from './create'
import { getOrderListApi } from './mall'
import { addOrderCommentApi, cutOffSwit } from './operation'

/** Only what is sent counts here; no answer comes. */
const wire = vi.hoisted(() => {
  // A promise that never settles keeps code that waits for an answer from running on with a
  // made-up one. The factory runs twice, so get and post keep separate call records.
  const call = () => vi.fn().mockImplementation(() => new Promise(() => {}))
  return { get: call(), post: call() }
})
/**
 * Hoisted like the client mock, because vi.mock factories are moved above the imports and could
 * not reach an ordinary constant declared here.
 */
const state = vi.hoisted(() => ({ appMode: 0 }))
// The original exports are spread first so that only the default is overridden; the wrapped calls
// still need the real outgoing.
vi.mock('@/utils/request', async original => ({ ...(await original<object>()), default: wire }))
vi.mock('@/state', () => ({ state }))

// Clearing drops the recorded calls but keeps the implementations. Without it a call from an
// earlier test could satisfy toHaveBeenCalledWith, which accepts a match among all recorded calls.
// The mode goes back to 0 because the payment cases set it to 1.
beforeEach(() => {
  vi.clearAllMocks()
  state.appMode = 0
})

/**
 * Spread into both the input and the expected body, since these fields keep their names and values
 * on the way out.
 */
const noMealPack = {
  buy_add_mealredpacket_index: -1,
  buy_mealredpacket: 0,
  pre_mealredpacket_: '',
  buy_add_mealredpacket: 0,
  pre_add_mealredpacket_: '',
}
/**
 * Used in expected bodies only: no test passes these fields, so the empty strings are what the
 * calls fill in themselves.
 */
const noBrandStore = {
  is_api_shop: '',
  api_store_title: '',
  api_store_address: '',
  api_store_logo: '',
  storeCode: '',
  api_store_lat: '',
  api_store_lng: '',
  api_brand: '',
}

describe('order requests', () => {
  // Only sid is given, so each other field in the expected body is a default, including
  // is_takeout, which goes out as -1 and not as 0.
  it('previews a store with every default', () => {
    getOrderPreInfoApi({ sid: 7 })
    expect(wire.post).toHaveBeenCalledWith('api/user.order.orderCreate/index', {
      sid: 7,
      extra: '',
      fromzhitong: 0,
      spellrice: 0,
      address_id: '',
      spellrice_oid: 0,
      spellrice_id: 0,
      order_type: 1,
      zitiType: 1,
      ...noBrandStore,
      table_id: '',
      predict_index: 0,
      predict_day_cn: '',
      type: '',
      use_tuangouquan_place_order_at_once_id: 0,
      is_takeout: -1,
    })
  })

  // The ids 11, 12 and 13 differ so that a mix-up while renaming would show: redpacketId 11 must
  // arrive as redpacket_id, couponId 12 as coupon_id and addressId 13 as address_id.
  it('submits a store order under the server names', () => {
    submitOrderApi({
      ...noMealPack,
      sid: 7,
      orderType: 2,
      redpacketId: 11,
      couponId: 12,
      predictDayCn: '明天',
      predictIndex: 3,
      addressId: 13,
      memberChoice: [{ status: true }],
      zitiType: 2,
      is_takeout: 0,
    }).transmit()
    expect(wire.post).toHaveBeenCalledWith('api/user.order.orderCreate/submit', {
      ...noMealPack,
      ...noBrandStore,
      sid: 7,
      note: '',
      fromzhitong: '',
      spellrice_oid: 0,
      order_type: 2,
      redpacket_id: 11,
      coupon_id: 12,
      predict_day_cn: '明天',
      predict_index: 3,
      address_id: 13,
      type: '',
      member_choice: [{ status: true }],
      ziti_type: 2,
      mobile: '',
      spellrice: 0,
      spellrice_time: '',
      tuangouquan_id: 0,
      cut_time_id: '',
      room_service_params: [],
      select_recharge_exemption_price: 0,
      use_tuangouquan_place_order_at_once_id: 0,
      is_clothes: 0,
      send_address_id: 0,
      imageSet: [],
      is_takeout: 0,
    })
  })

  // Position ties each entry to its store, and an empty string holds the place of a store without
  // one: store 7 gets red packet 6 and no coupon, store 8 gets coupon 5 and no red packet.
  // Dropping the blanks would shift the entries to the wrong store.
  it('submits several stores with their vouchers and red packets in store order', () => {
    submitOneTouchOrderApi({
      ...noMealPack,
      sids: ['7', '8'],
      orderType: 1,
      coupons: ['', 5],
      redpackets: [6, ''],
    }).transmit()
    expect(wire.post).toHaveBeenCalledWith('api/user.order.orderCreate/oneTouchSubmit', {
      ...noMealPack,
      sids: ['7', '8'],
      note: '',
      fromzhitong: '',
      spellrice_oid: 0,
      order_type: 1,
      predict_day_cn: '',
      predict_index: 0,
      address_id: '',
      member_choice: [],
      ziti_type: '',
      mobile: '',
      spellrice: 0,
      spellrice_time: '',
      coupons: ['', 5],
      redpackets: [6, ''],
      max_delivery_fee_sid: 0,
    })
  })

  it('submits a table order', () => {
    submitTangshiOrderApi({ sid: 7, tableId: 4, personNum: '3', zitiType: 2 }).transmit()
    expect(wire.post).toHaveBeenCalledWith('api/user.store.table/submit', {
      sid: 7,
      table_id: 4,
      coupon_id: 0,
      redpacket_id: 0,
      person_num: '3',
      note: '',
      invoiceId: 'invoiceId',
      is_pindan: 0,
      username: '',
      ziti_type: 2,
      mobile: '',
      tuangouquan_id: 0,
    })
  })

  // The missing delivery score goes out as 0 and the missing order type as takeout. is_anonymous
  // is sent as undefined, which toHaveBeenCalledWith treats like an absent key, so the expected
  // body leaves it out.
  it('reviews a takeout order unless told otherwise', () => {
    addOrderCommentApi({ id: 1, goodsQuality: 4.5 }).transmit()
    expect(wire.post).toHaveBeenCalledWith('api/user.order.comment/create', {
      id: 1,
      deliverScore: 0,
      goods_quality: 4.5,
      note: '',
      thumbs: [],
      order_type: 'takeout',
    })
  })

  // A limit of 100 must still leave as 10, while page 3 passes through. The query sits in a
  // variable because TypeScript checks a fresh object literal for excess properties, but not a
  // variable.
  it('pages mall orders by ten whatever the caller asks', () => {
    const query = { page: 3, limit: 100 }
    getOrderListApi(query)
    expect(wire.get).toHaveBeenCalledWith('api/user.order.mall_order/index', {
      page: 3,
      limit: 10,
      status: 0,
    })
  })

  it('asks for the cut-off mode without a store', () => {
    cutOffSwit()
    expect(wire.get).toHaveBeenCalledWith('api/user.order.cut_time/getOpen', { sid: '' })
  })
})

describe('payment counter', () => {
  const order = { id: 9, orderType: 'takeout' }
  // A function and not a started request, so that the path is chosen inside the test, after the
  // mode is set.
  const pay = () => confirmPayApi({ ...order, payType: 'alipay', ochannel: 'app' }).transmit()
  const counter = { id: 9, order_type: 'takeout', action: 'checkout' }
  const start = { id: 9, order_type: 'takeout', pay_type: 'alipay', ochannel: 'app', action: 'pay' }

  // Each row holds the app mode, the last part of the path, the call and the expected body. In
  // mode 1 both counter calls share one path and differ only in ochannel, empty or app.
  it.each([
    [0, 'checkoutOrPay', () => getCheckOutCounterInfoApi(order), { ...counter, ochannel: '' }],
    [1, 'checkoutOrPaySingleStore', () => getCheckOutCounterInfoApi(order), { ...counter, ochannel: '' }],
    [
      0,
      'checkoutOrPayNoLogin',
      () => getCheckOutCounterInfoNoLoginApi(order),
      { ...counter, ochannel: 'app' },
    ],
    [
      1,
      'checkoutOrPaySingleStore',
      () => getCheckOutCounterInfoNoLoginApi(order),
      { ...counter, ochannel: 'app' },
    ],
    [0, 'initiatePayment', pay, start],
    [1, 'initiatePaymentSingleStore', pay, start],
  ])('in app mode %i calls %s', (appMode, action, call, body) => {
    // Must come before the call, since the path is picked from the mode at the moment the request
    // is made.
    state.appMode = appMode
    call()
    expect(wire.post).toHaveBeenCalledWith(`api/user.order.pay/${action}`, body)
  })
})
