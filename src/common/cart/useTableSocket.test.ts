import { expect, it } from 'vitest'
import { isOthersChange } from './useTableSocket'

const update = (fields: object) => JSON.stringify({ type: 'update_cart', ...fields })
it.each([
  ['another phone at the table', update({ current_cart_id: '12', table_id: '5' }), true],
  ['this phone itself', update({ current_cart_id: 9, table_id: 5 }), false],
  ['another table', update({ current_cart_id: 12, table_id: 6 }), false],
  ['a keep-alive text', 'ping', false],
  ['a frame that was cut off', '{"type":"update_cart","ta', false],
])('hears of %s', (_, text, isOthers) => {
  expect(isOthersChange(text, { tableId: 5, cartId: 9 })).toBe(isOthers)
})
