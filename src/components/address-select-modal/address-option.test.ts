/*
 * Guards the house number: "安邦路 18" already ends in "8", yet the "8" must still be added.
 */
import { expect, it } from 'vitest'
import { addressLine, toAddressOption } from './address-option'

it('names the door also where the street ends in the same figure', () => {
  const saved = { id: 1, location_x: 3.1, location_y: 101.7, realname: '', sex: '', mobile: '', name: '' }
  expect(addressLine(toAddressOption({ ...saved, address: '安邦路 18', number: '8' }))).toBe('安邦路 18 8')
})
