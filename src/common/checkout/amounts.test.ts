/*
 * Checks the sums and lists that a checkout shows, by calling the pure helpers with small
 * hand-made records: no page, no server and no mocks. Most cases are table rows, where the words
 * of the row complete the test's title. The expected values also pin the form of the result:
 * payable answers in text with two decimals or a plain 0, while feeLines gives numbers next to
 * fees left as text. Lists are compared with toEqual, so their order counts as much as their
 * content.
 */
import { expect, it } from 'vitest'
import type { MealRedPacket, MealRedPacketOffer } from '@/api/order/create'
import { cardSaving, payable, swapBuyPrice } from './amount'
import { feeLines } from './fee-lines'
import { goodsLines } from './goods-lines'
import { orderModes } from './modes'
import { isReachable } from './phone'
import { redPacketOptions } from './red-packets'

const order = { total_fee_show: 27, final_fee_show: '27', delivery_fee: 5, box_price: 1 }
/**
 * The base is a delivery, for which unusedFees takes nothing off the 27. Each row below overrides
 * only the fields it is about.
 */
const choice = { isDelivery: true, eatsIn: false, surcharges: [] }

// A pickup costs 27 - 5 = 22, and eating in also drops the box: 27 - 5 - 1 = 21. A red packet of
// 30 would leave -3, which is held at 0, but with a pack the sum is 27 - 30 + 9.9 = 6.90, as the
// floor applies after the pack is added. The recharge is taken before any benefit: (27 + 2) * 3 =
// 87.
it.each([
  ['a surcharge and a red packet', { surcharges: ['2'], redPacket: 3 }, { paid: '26.00', discount: '3.00' }],
  ['a pickup without its delivery', { isDelivery: false }, { paid: '22.00', total: '22.00' }],
  ['a meal at the store without its box', { isDelivery: false, eatsIn: true }, { paid: '21.00' }],
  ['nothing, however large the red packet', { redPacket: 30 }, { paid: '0' }],
  ['what a large red packet leaves of its pack', { redPacket: 30, pack: 9.9 }, { paid: '6.90' }],
  [
    'a recharge that no red packet lowers',
    { surcharges: [2], redPacket: 3, rechargeMul: 3 },
    { recharge: '87.00' },
  ],
  ['decimals to the cent', { surcharges: [0.1, 0.2], coupon: 0.3 }, { paid: '27.00' }],
])('asks for %s', (_, change, expected) => {
  const amounts = payable(order, { ...choice, ...change })
  // All four figures are gathered, but toMatchObject compares only those a row names, so a row can
  // leave out what it doesn't care about.
  expect({
    paid: amounts.paidPrice,
    total: amounts.totalPrice,
    discount: amounts.discountPrice,
    recharge: amounts.recharge_exemption_price,
  }).toMatchObject(expected)
})

it.each([
  ['a store that only serves', true, ['商品总价', '平台附加费']],
  ['a store that also delivers', false, ['商品总价']],
])('bills a meal at %s', (_, isFirstMode, titles) => {
  const deliveryTimes = { times: {}, predict_year_day: '', predict_time_cn: '' }
  const preview = {
    store: { title: '', address: '', delivery_type: 2, delivery_mode: 2 },
    order: { price: 20, box_price: 1, sysextra_fee: 2, deliveryTimes },
    cart: { data: [] },
  }
  // Eating in without delivery means that nothing is packed, so the box fee of 1 is missing from
  // both bills. The sysextra_fee of 2 then depends on isFirstMode alone.
  const choice = { isDelivery: false, eatsIn: true, hasAddress: false, isFirstMode }
  expect(feeLines(preview, choice).map(({ title }) => title)).toEqual(titles)
})

// The delivery fee of "0.00" gets no line although there is an address, because charged drops what
// comes to zero cents. "2.50" passes through Number and loses its zero; the named fee keeps its
// "1.50".
it('bills amounts as numbers, and the fees that have a name as they came', () => {
  const deliveryTimes = { times: {}, predict_year_day: '', predict_time_cn: '' }
  const preview = {
    store: { title: '', address: '', delivery_type: 3, delivery_mode: 2 },
    order: {
      price: '20.00',
      box_price: '2.50',
      delivery_fee: '0.00',
      store_extra_fee_detail: [{ name: '夜间', fee: '1.50' }],
      deliveryTimes,
    },
    cart: { data: [] },
  }
  const choice = { isDelivery: true, eatsIn: false, hasAddress: true, isFirstMode: true }
  expect(feeLines(preview, choice).map(({ title, amount }) => [title, amount])).toEqual([
    ['商品总价', 20],
    ['餐盒费', 2.5],
    ['夜间', '1.50'],
  ])
})

// In the first row add-on 1 is selected too, yet its 0.1 isn't added to 12.9: once there are
// options, materials are ignored. The second row needs money arithmetic, since 0.1 + 0.2 in plain
// floating point isn't exactly 0.3 and toBe would fail.
it.each([
  ['its option, add-ons included', [0, 1], [1], 12.9],
  ['its add-ons, without options', [], [1, 2], 0.3],
  ['nothing, without either', [], [], 0],
])('sells what comes cheaper with an order for the price of %s', (_, options, added, price) => {
  const choice = {
    options: options.map(id => ({ id, title: '', price: [9.9, 12.9][id] ?? 0, max: -1, select: id === 1 })),
    materials: [5, 0.1, 0.2].map((price, id) => ({ id, title: '', price, select: added.includes(id) })),
  }
  expect(swapBuyPrice(choice)).toBe(price)
})

it.each([
  [2, 0, 0, ['堂食用餐', '打包带走']],
  [2, 1, 0, ['打包带走']],
  [2, 7, 0, ['到店消费', '打包带走']],
  [3, 0, 1, ['骑手配送', '堂食用餐', '打包带走', '快递配送']],
  [3, 2, 0, ['骑手配送', '堂食用餐']],
  [1, 0, 0, ['骑手配送']],
])(
  'offers the modes of delivery type %i with pickups %i',
  (delivery_type, selfpickup_type, express_open, modes) => {
    const store = { delivery_type, selfpickup_type, express_open, delivery_mode: 2 }
    expect(orderModes({ store, goods_type: 4 }, false)).toEqual(modes)
  },
)

// With 3 units at 10 or 6, a total of 22 is 4 above the 18 for specials alone, so one unit was at
// full price and the third is the first such. At 18 all three are special and the answer is 4, one
// past the line. At 30 none is special, which gives 0.
it.each([
  [22, 3],
  [18, 4],
  [30, 0],
])('says from which unit on a line of %i costs the full price', (total_discount_price, discount_num) => {
  const line = {
    goods_id: 1,
    option_id: '',
    title: '',
    thumb: '',
    option_title: '',
    num: 3,
    price: 10,
    caigou_discount_price: 6,
    bargain_type: 'bargain',
    total_discount_price,
  }
  // Only the first line may survive: the second has no units, and the third is dropped by
  // isShownLine for its goods_id.
  const lines = goodsLines({ data: [[line, { ...line, num: 0 }, { ...line, goods_id: 88888 }]] })
  expect(lines.map(row => row.discount_num)).toEqual([discount_num])
})

// A rate of 9 saves a tenth: 6.75 gives 0.675, hence 0.68. In plain floating point 1 - 9 / 10
// falls just below 0.1, so rounding the bare product would give 0.67.
it('rounds half a cent of a saving up', () => {
  expect([cardSaving('6.75', 9), cardSaving(30, 8.5)]).toEqual([0.68, 4.5])
})

it('offers only those red packets of a pack that the order can use', () => {
  const packet = (id: number, fields: Partial<MealRedPacket> = {}): MealRedPacket => ({
    id,
    title: '',
    remark: '',
    discount: 5,
    condition: 0,
    day_cn: '',
    scene: 'waimai',
    order_type_limit: 0,
    ...fields,
  })
  // Packet a has no restriction, and each of the others differs from it in one field, so a missing
  // key tells which rule left it out.
  const packets = {
    a: packet(1),
    b: packet(2, { order_type_limit: 2 }),
    c: packet(3, { scene: 'errand' }),
    d: packet(4, { condition: 30 }),
  }
  const offer: MealRedPacketOffer = {
    data: packets,
    can_buy_meal_redpacket: true,
    is_show_in_order_page: 1,
    title: '',
    simple_discount_meal_redpackets_info: { discount: 5, num: 4 },
    new_person_price: 9.9,
    price: 20,
    dosages: [{ name: '', discount: 5, number: 4, price: 9.9, origin_price: 20, redpackets: packets }],
  }
  const ids = (pack: Parameters<typeof redPacketOptions>[2]) =>
    redPacketOptions([], offer, pack, { isDelivery: true, totalCents: 2500 }).map(({ packKey }) => packKey)
  // No pack gives no options. Packet d, with its condition of 30 against an order of 25, is absent
  // for the package but present for the add-on.
  expect(ids(null)).toEqual([])
  expect(ids({ kind: 'package' })).toEqual(['a'])
  expect(ids({ kind: 'addOn', index: 0 })).toEqual(['a', 'd'])
})

// The refused numbers are near misses of the first: one differs in its second digit, the other
// lacks the last. Length alone doesn't decide, as a ten-digit number with a leading 0 passes.
it.each([
  ['13812345678', true],
  ['012-345 6789', true],
  ['+60123456789', true],
  ['123456789', true],
  ['+86 138 1234 5678', true],
  ['12812345678', false],
  ['1381234567', false],
])('can reach %s: %s', (phone, reachable) => {
  expect(isReachable(phone)).toBe(reachable)
})
