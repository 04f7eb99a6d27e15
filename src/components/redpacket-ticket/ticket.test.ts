/*
 * Runs the pure ticket helpers over small tables of cards: how an amount splits into two type
 * sizes, when a validity counts as over, and which main button and how many extra actions a card
 * offers.
 */
import { expect, it } from 'vitest'
import { isExpired, splitAmount, ticketActions } from './ticket'

it.each([
  [5, '5.', '00'],
  ['12.5', '12.', '50'],
  [9.999, '10.', '00'],
  [undefined, '0.', '00'],
  ['八折', '八折', ''],
])('shows the amount %s', (amount, whole, decimals) => {
  expect(splitAmount(amount)).toEqual({ whole, decimals })
})

// Only the number 0 means expired. A date stands for a running validity and is not compared with
// today.
it.each([
  [0, true],
  ['', false],
  [undefined, false],
  ['2025-12-31', false],
])('reads the end of validity %j', (endtime, expired) => {
  expect(isExpired({ endtime })).toBe(expired)
})

const groupBuy = { type: 'tuangouquan', status: 1, get: 1, endtime: '2025-12-31' } as const

// The last column counts the true flags among three: a locked voucher keeps canGive, which no
// is_show switch turns off.
it.each([
  ['a voucher to collect', { get: 0, percent: 40 }, '立即领券', 0],
  ['one that is all gone', { get: 0, percent: 100 }, '已抢完', 0],
  ['one without an end', { get: 1, endtime: '' }, '立即使用', 0],
  ['an expired one', { ...groupBuy, endtime: 0 }, '', 0],
  ['a group-buy voucher', groupBuy, '立即使用', 3],
  ['a used group-buy voucher', { ...groupBuy, status: 2 }, '', 0],
  [
    'one that the store locked',
    { ...groupBuy, is_show_use_now: 0, is_show_refund: 0, is_show_offline: 0 },
    '',
    1,
  ],
] as const)('offers the actions of %s', (_, card, main, others) => {
  const actions = ticketActions(card)
  expect(actions.main).toBe(main)
  expect([actions.canGive, actions.canRefund, actions.canRedeem].filter(Boolean)).toHaveLength(others)
})
