/*
 * Tables of cases for the pure rules of the personal centre: layout, balance text, brand rows and
 * discount cards. Time is passed in, so no clock has to be faked.
 */
import { describe, expect, it } from 'vitest'
import { brandRows, discountCardState, figure, layoutOf } from './rules'

/**
 * layoutOf looks only at the length, so one empty object makes a filled list.
 */
const some = [{}]

// Undefined is an unanswered call, [] an empty answer. For pictures the two differ, 4 against 1;
// for menus both give 1.
it.each([
  ['before any answer', undefined, undefined, undefined, 1],
  ['designed', 3, some, some, 3],
  ['the usual one', 0, some, some, 2],
  ['pictures unanswered', 4, some, undefined, 4],
  ['no pictures', 3, some, [], 1],
  ['no menus', 3, [], some, 1],
  ['menus unanswered', 3, undefined, some, 1],
])('chooses the layout: %s', (_, configured, menus, pictures, layout) => {
  expect(layoutOf({ configured, menus, pictures })).toBe(layout)
})

// '0.00' is a truthy text, so the amount is judged as a number; the result is then the number 0,
// not a text.
it.each([
  [12.5, '12.50'],
  ['150', '150.00'],
  ['0.00', 0],
  [undefined, 0],
])('writes the balance %s as %s', (amount, text) => {
  expect(figure(amount)).toBe(text)
})

it('leaves the closed platform balance out of the brand list', () => {
  const brandList = [
    { type: 'platform' as const, id: 0, title: '平台', logo: '', balance: 1 },
    { type: 'brand' as const, id: 7, title: '品牌', logo: '', balance: 2 },
  ]
  const rowsWith = (is_close_credit: number) =>
    brandRows({ is_open: 2, brandList, is_close_credit }).map(({ id }) => id)
  expect([rowsWith(0), rowsWith(1)]).toEqual([[0, 7], [7]])
})

describe('discount cards', () => {
  // Milliseconds, while deadlines are in seconds: 1001 becomes 1,001,000 and is still valid, 999
  // becomes 999,000 and has expired.
  const now = 1_000_000
  const prices = { person: { discount: 8.5 }, enterprise: { discount: '8.0' } }
  // A whole rate loses its decimal: '8.0' is offered as '8'.
  const offer = { person: '8.5', enterprise: '8' }
  const main = { card_type: 'main', type: 'enterprise' }

  it.each([
    ['no card', {}, offer, false],
    ['a valid card', { memberInfo: { deadline: 1001 } }, null, false],
    ['an expired card', { memberInfo: { ...main, deadline: 999 } }, offer, false],
    ['a valid company card', { memberInfo: { ...main, deadline: 1001 } }, null, true],
    ['a price missing', { person: {} }, null, false],
    [
      'an expired card and a price missing',
      { person: {}, memberInfo: { deadline: 999 } },
      { person: '', enterprise: '' },
      false,
    ],
  ])('%s', (_, answer, offered, invitesStaff) => {
    // The answer replaces `person` whole, so an empty one has no rate, and one missing rate drops
    // both. An expired card still gets an offer, with empty texts.
    expect(discountCardState({ ...prices, ...answer }, now)).toEqual({ offer: offered, invitesStaff })
  })
})
