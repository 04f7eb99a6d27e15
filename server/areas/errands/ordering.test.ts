/*
 * Runs the client's own API and price functions against a test platform, to prove that the fee
 * billed equals the total the form displays. One table covers a priced order of each kind, the
 * other the messages with which orders are refused. Only the HTTP layer and the toasts are mocked,
 * so requests reach the server's handlers through platform.answer.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/errander'
import { getErranderOrderDetailApi } from '@/api/order'
import { feeLines, type PricedChoices, totalFee } from '@/common/errand/fees'
import { parcelLines } from '@/common/errand/parcels'
import { readSettings } from '@/common/errand/settings'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { bills } from '../payments/bills'

// Vitest lifts this above the imports, so the client modules already load with the mock. It has no
// answer until beforeEach provides one.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

/**
 * Ids of the test user's addresses; the last lies beyond the range that riders cover.
 */
const [HOME, OFFICE, FAR_AWAY] = [1, 2, 3]
const STATION = 71
let platform: ReturnType<typeof startTestPlatform>

// A new platform for each test keeps orders and bills of one case out of the next.
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const ends = { acceptAddressId: OFFICE, buyAddressId: HOME, weight: 1, extraFee: '{}' }
/**
 * `more` is spread last, so a case can override a default end, for example with an empty address.
 */
const order = (pageId: number, more: Partial<client.ErranderOrderForm>) =>
  client.submitErranderOrderApi({ pageId, ...ends, ...more }).transmit()
const parcel = (extraFee: string, tips: string): client.PickupParcel => ({
  extraFee,
  tips,
  buyAddressId: STATION,
  address_type: 1,
  images: [],
  note: '8-2-3016',
  addressObj: { address: '', username: '', mobile: '', address_type: 1, address_id: STATION },
  extraFeeText: [],
})
/**
 * A large parcel with a tip of 3 and a small one without: extras of 4 + 1 and the tip make 8.00 on
 * top of base and rush fees.
 */
const parcels = [parcel('{"0":"2"}', '3'), parcel('{"0":"0"}', '')]

// Each row has a name, a page id, the fields to order with and the choices the client prices. The
// choices are functions because the table is built before beforeEach runs, when no request could
// be answered. The first row comes to 6.00 + 3.00 rush + 3.00 tip + 10.50 weight + 5.50 extras -
// 5.00 discount = 23.00.
it.each<[string, number, Partial<client.ErranderOrderForm>, () => Promise<PricedChoices>]>([
  [
    'errand',
    1,
    {
      weight: 12,
      tips: 3,
      extraFee: '{"0":"2","1":"0,2"}',
      current_pickup_time: '18:00-19:00',
      redpacketId: 82,
    },
    async () => ({
      slot: '18:00-19:00',
      weight: 12,
      tip: 3,
      items: [3.5, 1.5, 0.5].map(price => ({ text: '', price })),
      discount: 5,
    }),
  ],
  [
    'errand by mode',
    3,
    { weight: 7, vehicle_type: 'only', current_pickup_time: '立即配送' },
    async () => {
      // The mode's fee depends on the distance, so it is asked for as a quote rather than written
      // down here.
      const { only } = await client.getTimePriceApi({ acceptAddressId: OFFICE, buyAddressId: HOME })
      return { weight: 7, delivery: only?.delivery_fee }
    },
  ],
  [
    'parcel sent',
    5,
    { weight: 4, options_index: 1, packings_index: 0, extraFee: '' },
    async () => {
      // The quote must be given the same weight and ends as the order, or the two freights would
      // differ.
      const form = { pageId: 5, ...ends, weight: 4, options_index: 1, packings_index: 0, extraFee: '' }
      const { weight_fee } = await client.submitErranderOrderApiIndex(form)
      return { freight: weight_fee, items: [2, 1.5].map(price => ({ text: '', price })) }
    },
  ],
  [
    'parcels fetched',
    6,
    {
      pickup_code_arr: parcels,
      tips: 2,
      current_pickup_time: '12:00-13:00',
      current_pickup_locations_index: STATION,
    },
    async () => ({
      slot: '12:00-13:00',
      items: parcelLines(readSettings(await client.getErranderPageInfoApi({ pageId: 6 })), parcels),
    }),
  ],
])('asks at the counter for what the form showed: %s', async (_, pageId, fields, choices) => {
  const settings = readSettings(await client.getErranderPageInfoApi({ pageId }))
  const shown = totalFee(feeLines(settings, await choices()))
  const { data: id } = await order(pageId, fields)
  const bill = bills(platform).find(row => row.id === id)
  // Compared as text with two decimals, the way the client shows it. A bill that isn't found
  // counts as 0.00 and fails the case.
  expect(((bill?.fee ?? 0) / 100).toFixed(2)).toBe(shown)
  const { order: placed } = await getErranderOrderDetailApi({ id })
  expect(placed).toMatchObject({ is_pay: 0, order_type_cn: settings.title })
})

// Every row spoils one thing and leaves the rest valid, so the message shows which check refused.
// The red packet needs 20.00, while this errand costs 6.00.
it.each([
  ['no delivery address', 1, { acceptAddressId: '' }, '请选择收件地址'],
  ['an address out of range', 1, { acceptAddressId: FAR_AWAY }, '所选地址不在服务范围'],
  ['a red packet above the price', 1, { redpacketId: 82 }, '红包不满足使用条件，请重新选择'],
  ['no parcels', 6, {}, '请添加物品'],
  ['a service that is gone', 99, {}, '该服务已下架'],
])('refuses %s', async (_, pageId, fields, msg) => {
  await expect(order(pageId, fields)).rejects.toMatchObject({ msg })
})
