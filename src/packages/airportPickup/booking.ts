import type { FlightRecord, TransferBooking } from '@/api/airport-transfer'
import { hasPassed } from '@/common/time/chosen-time'
import { type AddressOption, addressLine } from '@/components/address-select-modal/address-option'
import { nightsBetween } from '@/components/calendar/days'
import { formatTime, toDate } from '@/utils/util'

export const PICKUP = 1
export const DROP_OFF = 2

/** What the user has chosen for one of the two kinds of ride. */
export interface RideChoice {
  flight?: Partial<FlightRecord>
  address?: AddressOption
  /** Of a ride to the airport: date, a blank, time */
  useTime: string
}

export const TIME_PASSED = '用车时间已过，请重新选择'
const DAYS = 30
const HALF_HOUR = 30 * 60_000

/**
 * The half hours from now on, by day; a day that has none left is not offered. The `wanted` day of a later flight is:
 * a look at the time must not bring the car today.
 */
export function useDays(now: Date, wanted = '') {
  const first = Math.ceil(Math.floor(now.getTime() / 60_000) / 30) * HALF_HOUR
  const start = new Date(first)
  const length = Math.max(DAYS, wanted ? nightsBetween(start, toDate(wanted)) + 1 : 0)
  return Array.from({ length }, (_, place) => {
    const day = new Date(start.getFullYear(), start.getMonth(), start.getDate() + place)
    const midnight = day.getTime()
    const times = Array.from({ length: 48 }, (_, slot) => midnight + slot * HALF_HOUR)
      .filter(time => time >= first)
      .map(time => formatTime(time, 'HH:mm'))
    return { date: formatTime(midnight, 'yyyy-MM-dd'), times }
  })
}

/** What the choice still lacks; empty when cars can be looked for. */
export function rideFault(type: 1 | 2, { flight, address, useTime }: RideChoice, now = new Date()) {
  if (type === PICKUP) return (!flight && '请选择降落机场') || (!address && '请选择下车地址') || ''
  if (!address) return '请选择上车地址'
  if (!flight) return '请选择起飞机场'
  if (!useTime) return '请选择用车时间'
  return hasPassed(useTime, now) ? TIME_PASSED : ''
}

/** The record by which the next page finds cars and places the order. */
export function toBooking(
  type: 1 | 2,
  flight: Partial<FlightRecord>,
  address: AddressOption,
  useTime: string,
): TransferBooking {
  const [date = '', time = ''] = type === PICKUP ? [flight.date, flight.arriveTime] : useTime.split(' ')
  return {
    child: '',
    adults: 4,
    flight_id: flight.id ?? '',
    date,
    time,
    user_address_id: address.id,
    longitude: address.lng ?? 0,
    latitude: address.lat ?? 0,
    order_type: type,
    arriveAddress: addressLine(address),
    airportLatitude: flight.airport_address?.location_x ?? 0,
    airportlongitude: flight.airport_address?.location_y ?? 0,
    username: address.username,
    mobile: address.mobile,
    ...(type === PICKUP
      ? { arriveAirport: flight.arriveAirport }
      : {
          airport_name: flight.departAirport,
          use_datetime: `${date} ${time}`,
          airport_address_id: flight.departAirportId,
        }),
  }
}

/** The form of a ride to the airport whose time has passed. Its flight may still leave on that day, and no later. */
export function toDropOff(booking: Partial<TransferBooking>, now = new Date()): RideChoice {
  const { user_address_id, arriveAddress = '', username = '', mobile = '', latitude, longitude } = booking
  const { airportLatitude = 0, airportlongitude = 0 } = booking
  const place = { address: arriveAddress, number: '', lat: latitude, lng: longitude }
  return {
    address: user_address_id
      ? { id: Number(user_address_id), username, mobile, sex: '', ...place }
      : undefined,
    flight: hasPassed(booking.date ?? '', now)
      ? undefined
      : {
          id: booking.flight_id,
          departAirport: booking.airport_name,
          departAirportId: booking.airport_address_id,
          airport_address: { location_x: airportLatitude, location_y: airportlongitude },
        },
    useTime: '',
  }
}
