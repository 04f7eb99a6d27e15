import { expect, it } from 'vitest'
import { invitationsOf, tableCodeOf } from './deep-links'

it.each([
  ['https%3A%2F%2Fvelnora.my%2Ft%3Fcode%3DAB12%26x%3D1', 'AB12'],
  ['code=7-3', '7-3'],
  ['https://velnora.my/t?qrcode=1&code=9', '9'],
  ['100%&code=5', '5'],
  ['https://velnora.my/t', ''],
  [undefined, ''],
])('finds the table code in %s', (q, code) => {
  expect(tableCodeOf(q)).toBe(code)
})

it.each([
  ['spread%3A15%26discount_card_member_id%3A8', { promoter: '15', member: '8' }],
  ['spread:15:extra', { promoter: '15' }],
  ['%E0%A4%A&spread:3', { promoter: '3' }],
  ['spread&other', {}],
])('reads the invitations in %s', (scene, invitations) => {
  expect(invitationsOf(scene)).toEqual(invitations)
})
