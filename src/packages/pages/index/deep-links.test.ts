/*
 * Checks which table code and which invitations are read from a link's text, including texts that
 * hold none.
 */
import { expect, it } from 'vitest'
import { invitationsOf, tableCodeOf } from './deep-links'

// The name has to match as a whole, so qrcode=1 is passed over for code=9, and a stray percent
// sign must not stop the reading.
it.each([
  ['https://velnora.my/t?code=AB12&x=1', 'AB12'],
  ['code=7-3', '7-3'],
  ['https://velnora.my/t?qrcode=1&code=9', '9'],
  ['100%&code=5', '5'],
  ['https://velnora.my/t', ''],
  [undefined, ''],
])('finds the table code in %s', (q, code) => {
  expect(tableCodeOf(q)).toBe(code)
})

// Only the text between the first and second colon counts, and a part without a value is left out.
it.each([
  ['spread:15&discount_card_member_id:8', { promoter: '15', member: '8' }],
  ['spread:15:extra', { promoter: '15' }],
  ['spread&other', {}],
])('reads the invitations in %s', (scene, invitations) => {
  expect(invitationsOf(scene)).toEqual(invitations)
})
