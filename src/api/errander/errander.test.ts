/*
 * Checks the request bodies and queries that several api modules build from their callers'
 * arguments. The default export of the request module is replaced by two mocks that record calls,
 * while its other exports, `outgoing` among them, stay real. Each case triggers one function and
 * compares what reached the mock; calls wrapped in `outgoing` need `transmit()` for that.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getClass, postEexchange } from '@/api/creditshop'
import { bindTrayApi } from '@/api/tray'
import { type ErranderForm, getErranderPageInfoApi, getRedpacketListApi, submitErranderOrderApi } from '.'

/** Only what is sent counts here; no answer comes. */
const wire = vi.hoisted(() => {
  // The promise never settles, so awaiting a call in these tests would hang.
  const call = () => vi.fn().mockImplementation(() => new Promise(() => {}))
  return { get: call(), post: call() }
})
// `vi.mock` is moved above the imports, which is why `wire` has to come from `vi.hoisted`.
// Spreading the original keeps `outgoing` working.
vi.mock('@/utils/request', async original => ({ ...(await original<object>()), default: wire }))

// Clears the recorded calls but keeps the implementations; without it, the exactly-once check
// would count earlier cases.
beforeEach(() => vi.clearAllMocks())

/**
 * `options_index` 0 and `packings_index` -1 are there to show that both pass through unchanged.
 */
const filled: ErranderForm = {
  pageId: 5,
  acceptAddressId: 11,
  buyAddressId: 12,
  deliveryDayCn: '今天',
  deliveryIndex: 2,
  note: '易碎',
  images: ['a.png'],
  weight: 3,
  tips: 4,
  redpacketId: 8,
  extraFee: '{"0":"1,2"}',
  current_pickup_time: '10:00-11:00',
  current_pickup_locations_index: 6,
  sex: 1,
  mobile: '0123456789',
  options_index: 0,
  packings_index: -1,
}
/**
 * The part shared by the order and the red packet request; `pickup_code_arr` is an empty list
 * because `filled` has none.
 */
const filledErrand = {
  page_id: 5,
  accept_address_id: 11,
  buy_address_id: 12,
  delivery_day_cn: '今天',
  delivery_index: 2,
  note: '易碎',
  images: ['a.png'],
  weight: 3,
  tips: 4,
  extra_fee_list: '{"0":"1,2"}',
  pickup_code_arr: [],
  current_pickup_locations_index: 6,
}

// In the first case a station of 0 becomes -1 and an empty `extraFee` becomes `{}`. Fields left
// undefined, such as the addresses, need no entry, since this matcher ignores undefined
// properties.
it.each<[string, () => unknown, object]>([
  [
    'an errand with nothing chosen',
    () => submitErranderOrderApi({ pageId: 5, extraFee: '', current_pickup_locations_index: 0 }).transmit(),
    {
      page_id: 5,
      note: '',
      images: [],
      tips: 0,
      redpacket_id: 0,
      extra_fee_list: {},
      current_pickup_time: '',
      current_pickup_locations_index: -1,
      pickup_code_arr: [],
      sex: '',
      mobile: '  ',
    },
  ],
  [
    'a filled errand with its delivery mode',
    () =>
      submitErranderOrderApi({
        ...filled,
        type: { duration: '30', delivery_fee: 6 },
        vehicle_type: 'car',
      }).transmit(),
    {
      ...filledErrand,
      redpacket_id: 8,
      current_pickup_time: '10:00-11:00',
      sex: 1,
      mobile: '0123456789',
      options_index: 0,
      packings_index: -1,
      type: { duration: '30', delivery_fee: 6 },
      vehicle_type: 'car',
    },
  ],
  [
    'the red packets of an errand without its personal fields',
    () => getRedpacketListApi(filled),
    filledErrand,
  ],
  [
    'a tray without a Pay Score order',
    () => bindTrayApi('T1').transmit(),
    { plate_no: 'T1', out_order_no: '' },
  ],
  [
    'the first spec of points goods',
    () => postEexchange({ goods_id: 3, options_index: 0 }).transmit(),
    { goods_id: 3, options_index: 0 },
  ],
])('sends %s', (_, call, body) => {
  // The post happens synchronously, so nothing is awaited. Any string passes as the path; the body
  // is what is compared.
  call()
  expect(wire.post).toHaveBeenCalledExactlyOnceWith(expect.any(String), body)
})

// `tab` carries a `title` on purpose: it must not show up in the query.
it('asks for a form by its page id and for points goods by page and category alone', () => {
  const tab = { page: 2, cid: 4, title: '餐具' }
  getErranderPageInfoApi({ pageId: 5 })
  getClass(tab)
  expect(wire.get.mock.calls.map(([, query]) => query)).toEqual([{ id: 5 }, { page: 2, cid: 4 }])
})
