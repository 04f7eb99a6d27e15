/*
 * Checks how an order detail from the server becomes the texts, goods and fees of the order page.
 * The cases start from one valid detail and change only the fields that matter, so a row shows
 * what decides its result.
 */
import { expect, it } from 'vitest'
import type { StoreOrder, StoreOrderDetail } from '@/api/order'
import { discountLines, feeLines, goodsLines, progress, statusText, statusTips } from './order-view'

/**
 * Unless a case says otherwise, the order is paid, has status 2 and is to be delivered.
 */
function detailOf(order: Partial<StoreOrder>, more: Partial<StoreOrderDetail> = {}): StoreOrderDetail {
  return {
    order: { id: 1, ordersn: 'a', serial_sn: '1', status: 2, is_pay: 1, order_type: 1, ...order },
    store: { id: 1, title: '店', telephone: '1', address: '', logo: '' },
    ...more,
  }
}

// The laundry's words win over the custom text, and that over the usual ones. `is_finishMeal`
// counts for order type 3 alone, so the last row still reads as unpaid.
it.each<[string, Partial<StoreOrder>, Partial<StoreOrderDetail>]>([
  ['商家备货中，等待骑手接单', {}, {}],
  ['待取货', { status: 4, delivery_status: 7 }, {}],
  ['已到楼下', { status: 4, custom_status_text: '已到楼下' }, {}],
  ['待上门取件', { status: 3, custom_status_text: '已到楼下' }, { is_clothes: 1 }],
  ['清洗中', { status: 4 }, { is_clothes: 1, clothes: { delivery_status_cn: '清洗中' } }],
  ['商家备货中', { status: 1, is_pay: 0, order_type: 3 }, { is_finishMeal: 1 }],
  ['待付款', { status: 1, is_pay: 0, order_type: 1 }, { is_finishMeal: 1 }],
])('reads %s', (text, order, more) => {
  expect(statusText(detailOf(order, more))).toBe(text)
})

it('tells when the food comes only while it is coming', () => {
  const order = { delivery_time: '12:00~12:30', is_spellrice: 1 }
  // Without a note there is no log at all, which lets the last line, about the shared order,
  // through.
  const tips = (fields: Partial<StoreOrder>, note?: string) =>
    statusTips(detailOf({ ...order, ...fields }, note === undefined ? {} : { log: { note } }))
  expect(tips({ status: 3 }, '已出餐')).toBe('配送时间:12:00~12:30')
  expect(tips({ status: 5 }, '已送达')).toBe('已送达')
  expect(tips({ status: 5 })).toBe('该订单为拼饭订单')
  // A pickup has no delivery time to tell, and `delivery_status` 7 hides the note, though there is
  // one.
  expect(tips({ status: 2, order_type: 2, delivery_status: 7 }, '已出餐')).toBe('该订单为拼饭订单')
})

// A pickup has no step for delivery: status 4 stays at '备货', and only 5 reaches the end.
it.each<[Partial<StoreOrder>, string | undefined]>([
  [{ status: 1 }, '接单'],
  [{ status: 3 }, '备货'],
  [{ status: 4 }, '配送'],
  [{ status: 4, order_type: 2 }, '备货'],
  [{ status: 5, order_type: 2 }, '完成'],
  [{ status: 1, is_pay: 0 }, undefined],
  [{ status: 6 }, undefined],
])('shows the way of %o at %s', (order, step) => {
  const way = progress(detailOf(order))
  expect(way?.steps[way.reached]).toBe(step)
})

const line = { title: '鸡饭', thumb: 'a', option_title: '大', num: '2' }
const shown = { title: '鸡饭', image: 'a', spec: '大', num: 2 }

it('reads the goods of both cart shapes', () => {
  const pseudo = { ...line, goods_id: 88888, price: 1 }
  // A keyed cart tells pseudo goods by the key; in the list below only `goods_id` gives them away.
  const keyed = { 5: { options: { x: { ...line, price: '12.50' } } }, 88888: { options: [pseudo] } }
  const listed = [
    { options: [{ ...line, price: -1, price_total: '25.00' }, pseudo] },
    { options: { a: line } },
  ]
  // The price of -1 gives way to the total of 25, and a line with neither price nor total costs 0.
  expect(goodsLines(detailOf({ data: { cart: keyed } }))).toEqual([{ ...shown, price: 12.5 }])
  expect(goodsLines(detailOf({ data: { cart: listed } }))).toEqual([
    { ...shown, price: 25 },
    { ...shown, price: 0 },
  ])
})

// The second difference has another `op_status` and the third is 0, so neither can be paid.
it('offers to pay only a difference that is owed', () => {
  const goods = { thumb: 'a', goods_title: '鸡饭', goods_price: 1, goods_num: 1, op_id: 77 }
  const differences = goodsLines(
    detailOf(
      { isPriceDifference: true },
      {
        goods: [
          { ...goods, op_status: 0, op_price_difference: '2.50', op_remarks: '加大份' },
          { ...goods, op_status: 1, op_price_difference: '2.50' },
          { ...goods, op_status: 0, op_price_difference: 0 },
        ],
      },
    ),
  ).map(({ difference }) => difference)
  expect(differences).toEqual([{ id: 77, text: '加大份', amount: 2.5 }, undefined, undefined])
})

it('lists the fees that there are, and what was taken off', () => {
  const detail = detailOf(
    { price: 0, delivery_fee: '4.50', box_price: '0.00', pack_fee: 1 },
    { activityed: [{ name: '满减', fee: 3 }] },
  )
  // The store's own name for the packing fee replaces the usual one. The box price of '0.00' drops
  // out, while the goods total stays even at 0.
  detail.store.cn = { pack_fee: '环保袋' }
  expect(
    [...feeLines(detail), ...discountLines(detail, 'RM')].map(({ title, amount, text }) => [
      title,
      amount ?? text,
    ]),
  ).toEqual([
    ['商品总价', 0],
    ['配送费', '4.50'],
    ['环保袋', 1],
    ['满减', '-RM3.00'],
  ])
})
