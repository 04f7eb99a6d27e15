/*
 * Offers the hours at which a store's people can come and turns a chosen one into the time of an
 * order. Both visitFields, which shows the hours, and readVisit, which books one, work from
 * visitDays. Taken hours aren't kept anywhere: they follow from the store's visit orders, so
 * cancelling an order frees its hour.
 */
import type { RoomServiceDay } from '@/api/order/create'
import { Refusal } from '../../kit/api'
import { timeOf } from '../../kit/clock'
import { Input } from '../../kit/input'
import type { Platform } from '../../kit/platform'
import { isCancelled, orders } from '../orders/orders'
import type { Store } from '../stores/catalog'

const HOUR = 3_600_000
const DAYS = 3
const FIRST = 10
/**
 * The hour at which the last visit ends; it starts at 19.
 */
const LAST = 20

/** When a store's people come to the door: each of these hours is one visit. */
function visitDays(platform: Platform, store: Store) {
  const { clock } = platform
  // At 14:35 local time the first part gives 14:00, and taking off 14 hours gives 0:00. This
  // relies on a time zone that is whole hours from UTC.
  const midnight = (Math.floor(clock.now() / HOUR) - Math.floor(clock.local().minutes / 60)) * HOUR
  const booked = orders(platform)
    .filter(order => order.sid === store.id && order.isVisit && !isCancelled(platform, order))
    .map(({ dueAt }) => dueAt)
  return Array.from({ length: DAYS }, (_, day) => ({
    date: clock.local(midnight + day * 24 * HOUR).date,
    weekday: clock.dayName(midnight + day * 24 * HOUR).slice(-2),
    visits: Array.from({ length: LAST - FIRST }, (_, place) => {
      const hour = FIRST + place
      const at = midnight + (day * 24 + hour) * HOUR
      // Booked times are compared to the millisecond, which works because readVisit hands out this
      // very value as dueAt.
      const isFree = at > clock.now() && !booked.includes(at)
      return { at, hour, start: timeOf(hour * 60), end: timeOf((hour + 1) * 60), isFree }
    }),
  }))
}

/** What the checkout of such a store shows. */
export const visitFields = (platform: Platform, store: Store) =>
  store.traits.visits && {
    is_room_service_open: 1,
    room_service_tab_title: '上门服务',
    room_service_time_title: '上门时间',
    room_service_time_description: '{$time} 上门',
    appointment_times_arr: visitDays(platform, store).map(
      ({ date, weekday, visits }): RoomServiceDay => ({
        date,
        date_day: date.slice(5),
        week_text: weekday,
        times: visits.map(({ hour, start, end, isFree }) => ({
          start,
          end,
          status: isFree ? 1 : 0,
          half: hour < 12 ? 1 : 2,
        })),
      }),
    ),
  }

/** The visit that an order books; undefined when it goes without one. */
export function readVisit(platform: Platform, store: Store, { fields }: Input) {
  // Object turns a missing parameter into an empty object, so that an order without a visit reads
  // as one with no date.
  const choice = new Input(Object(fields.room_service_params))
  const [day, time] = [choice.text('date'), choice.text('time')]
  if (!store.traits.visits || !day) return undefined
  const visit = visitDays(platform, store)
    .find(({ date }) => date === day)
    ?.visits.find(({ start, end }) => `${start}-${end}` === time)
  // This also covers an hour that has begun and a day or time that isn't in the list.
  if (!visit?.isFree) throw new Refusal('该时段已被预约，请选择其他时间')
  // The isVisit mark is what makes visitDays count the hour as taken from now on.
  return { dueAt: visit.at, day: platform.clock.dayName(visit.at), time, isVisit: true }
}
