/*
 * Checks the booking of an airport ride from the half hours on offer, through the faults of an
 * unfinished form, to the record handed to the next page and the form rebuilt from it. Each clock
 * reading is passed in as a fixed date, so the results don't depend on the day of the run.
 */
import { expect, it } from 'vitest'
import type { AddressOption } from '@/components/address-select-modal/address-option'
import { parseUrl } from '@/platform/pages'
import { DROP_OFF, PICKUP, type RideChoice, rideFault, toBooking, toDropOff, useDays } from './booking'
import { escapeRecord, readEscaped } from './hand-over'

// Times round up to the next half hour: 10:01 gives 10:30, while 10:30 stays. At 23:31 today has
// no slot left, so the list begins with tomorrow at 00:00.
it.each([
  ['10:00', '2026-03-04', '10:00'],
  ['10:01', '2026-03-04', '10:30'],
  ['10:30', '2026-03-04', '10:30'],
  ['10:31', '2026-03-04', '11:00'],
  ['23:31', '2026-03-05', '00:00'],
])('at %s the first time to use a car is %s %s', (now, date, time) => {
  // The 20 seconds are dropped before rounding; otherwise 10:00:20 would already give 10:30.
  const days = useDays(new Date(`2026-03-04T${now}:20`))
  expect(days).toHaveLength(30)
  expect([days[0]?.date, days[0]?.times[0]]).toEqual([date, time])
  expect(days[1]?.times).toHaveLength(48)
})

it('offers the day of a flight that leaves later than the others', () => {
  // 4 March to 20 April is 47 nights, so the list grows from 30 to 48 days to include the flight's
  // own day.
  expect(useDays(new Date('2026-03-04T10:00:00'), '2026-04-20').at(-1)?.date).toBe('2026-04-20')
  // A wanted day before the start never shortens the list.
  expect(useDays(new Date('2026-03-04T10:00:00'), '2026-03-01')).toHaveLength(30)
})

const address: AddressOption = {
  ...{ id: 7, username: '陈小满', mobile: '123456789', sex: '', address: '安邦路 8', number: 'A-12' },
  ...{ lat: 3.15, lng: 101.71 },
}
const flight = {
  ...{ id: 'FM863', date: '2026-03-05', arriveTime: '15:45', arriveAirport: 'KLIA', departAirport: 'KLIA' },
  ...{ departAirportId: 1, airport_address: { location_x: 2.75, location_y: 101.7 } },
}

// The clock stands at 12:00, so 12:30 passes and 11:30 is late. A pickup needs no `useTime`, as
// its time comes from the flight's arrival.
it.each<[string, 1 | 2, Partial<RideChoice>]>([
  ['请选择降落机场', PICKUP, { address }],
  ['请选择下车地址', PICKUP, { flight }],
  ['', PICKUP, { flight, address }],
  ['请选择上车地址', DROP_OFF, { flight }],
  ['请选择起飞机场', DROP_OFF, { address }],
  ['请选择用车时间', DROP_OFF, { flight, address }],
  ['', DROP_OFF, { flight, address, useTime: '2026-03-04 12:30' }],
  ['用车时间已过，请重新选择', DROP_OFF, { flight, address, useTime: '2026-03-04 11:30' }],
])('says "%s" of ride %i', (fault, type, choice) =>
  expect(rideFault(type, { useTime: '', ...choice }, new Date('2026-03-04T12:00:00'))).toBe(fault),
)

it('orders a late ride anew with all but its time, and without its flight from the next day on', () => {
  const booking = toBooking(DROP_OFF, flight, address, '2026-03-05 09:30')
  const again = toDropOff(booking, new Date('2026-03-05T10:00:00'))
  expect(rideFault(DROP_OFF, again)).toBe('请选择用车时间')
  if (!again.flight || !again.address) throw new Error('the form is empty')
  // The address comes back as one joined line with an empty number, yet must give the same booking
  // when it is joined again.
  expect(toBooking(DROP_OFF, again.flight, again.address, '2026-03-05 09:30')).toEqual(booking)
  expect(toDropOff(booking, new Date('2026-03-06T10:00:00'))).toMatchObject({
    flight: undefined,
    address: { id: 7 },
  })
})

it('hands a booking on unchanged, in plain letters', () => {
  const text = escapeRecord(toBooking(DROP_OFF, flight, address, '2026-03-05 09:30'))
  expect(text).toMatch(/^[\w@*+\-./%]+$/)
  // Codes from 256 up take four digits after `%u`, as 安 does with 5B89; a blank takes two, `%20`.
  expect(text).toContain('%u5B89%u90A6%u8DEF%208%20A-12')
  expect(readEscaped(text)).toMatchObject({
    ...{
      date: '2026-03-05',
      time: '09:30',
      use_datetime: '2026-03-05 09:30',
      arriveAddress: '安邦路 8 A-12',
    },
    ...{ airport_name: 'KLIA', airportLatitude: 2.75, latitude: 3.15, order_type: 2 },
  })
  // The query may arrive with its two-digit escapes undone. The text then starts with a brace and
  // only the `%u` ones are left to read.
  const { data = '' } = parseUrl(`/airportPickup/chooseCard?data=${text}`).query
  expect(readEscaped(data)).toEqual(readEscaped(text))
  // This unescapes to a lone brace, which is not valid JSON.
  expect(readEscaped('%7B')).toBeUndefined()
})
