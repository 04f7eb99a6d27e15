/*
 * Checks how the rental form becomes a search and is filled again from it, which parts of a search
 * are held back, and what keeps it from being made. The masks for a driver's identity and phone
 * numbers are tested here too.
 */
import { expect, it } from 'vitest'
import { maskIdNumber, maskPhone } from './driver'
import { type RentalForm, searchFault, toForm, toSearch, withoutPlaces } from './search'

const place = (id: number, address: string, number = '') => ({
  ...{ id, address, number, username: '', mobile: '', sex: '', lat: 3.1, lng: 101.7 },
})
/**
 * A return place is filled in although `isReturnElsewhere` is off, so the tests can show that it
 * is then ignored.
 */
const form: RentalForm = {
  pickCity: '吉隆坡',
  pickPlace: place(1, 'Jalan Ampang 8', 'A-3'),
  isReturnElsewhere: false,
  returnCity: '槟城',
  returnPlace: place(2, 'Jalan Burma 5'),
  pickTime: '2026-08-01 10:00',
  returnTime: '2026-08-02 14:00',
  isToDoor: true,
}

it('returns the car where it was collected, unless told otherwise', () => {
  const search = toSearch(form)
  // The length counts dates, not hours: 28 hours from the 1st to the 2nd are still one day.
  expect(search).toMatchObject({ address_name: 'Jalan Ampang 8 A-3', show_time: '共1天', is_to_door: 1 })
  expect(search.return).toMatchObject({ address: 1, address_name: 'Jalan Ampang 8 A-3' })
  expect(search).not.toHaveProperty('return_city')
  const elsewhere = toSearch({ ...form, isReturnElsewhere: true })
  expect(elsewhere).toMatchObject({ return_city: '槟城', return: { address: 2, time: form.returnTime } })
})

it('makes the same search from the form that it fills', () => {
  for (const isReturnElsewhere of [true, false])
    for (const isToDoor of [true, false]) {
      const search = toSearch({ ...form, isReturnElsewhere, isToDoor })
      // Passing through JSON mimics a search that was sent or stored as text. Without door
      // delivery the empty address turns into id 0, which `toSearch` turns back into an empty one.
      expect(toSearch(toForm(JSON.parse(JSON.stringify(search))))).toEqual(search)
    }
})

it('tells no address without door delivery, and no place to friends', () => {
  const search = toSearch({ ...form, isToDoor: false })
  expect([search.address_name, search.pick.address, search.return.address_name]).toEqual(['', '', ''])
  // Looks for the street and the longitude anywhere in the text, so a new field that carried
  // either would fail here too.
  expect(JSON.stringify(withoutPlaces(toSearch(form)))).not.toMatch(/Jalan|101\.7/)
})

// Door delivery is what makes a place compulsory; a car collected at the store needs none.
it.each([
  ['nowhere to deliver to', { pickPlace: undefined }, '请选择取车地点'],
  ['nowhere to return to', { isReturnElsewhere: true, returnPlace: undefined }, '请选择还车地点'],
  ['no period', { pickTime: '' }, '请选择完整的租车时间'],
  ['a period that has begun', { pickTime: '2026-07-31 10:00' }, '取车时间不能早于当前时间'],
  ['collected at the store', { pickPlace: undefined, isToDoor: false }, ''],
])('searches with %s: %o', (_, change, fault) => {
  expect(searchFault({ ...form, ...change }, new Date('2026-08-01T08:00:00'))).toBe(fault)
})

// From seven characters on, the middle becomes twelve stars whatever its length, so the stars
// don't tell how long the number is.
it.each([
  ['110101199003', '110************9003'],
  ['1234567', '123************4567'],
  ['123456', '123456'],
])('masks the identity number %s', (id, shown) => expect(maskIdNumber(id)).toBe(shown))

// Only exactly eleven digits match the pattern; a number of ten comes back unchanged.
it.each([
  ['13800138000', '138****8000'],
  ['0123456789', '0123456789'],
])('masks the phone number %s', (phone, shown) => expect(maskPhone(phone)).toBe(shown))
