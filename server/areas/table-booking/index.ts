/*
 * Offers the times and tables of a restaurant for the coming week and takes bookings for them. The
 * index call sends lists of dates, times and tables; the app answers with places in those lists,
 * and readChoice builds the lists again to look the choice up and price it. A booking that costs
 * something opens a bill under the same id, a free one is settled at once. Prices are in ringgit
 * until readChoice adds them up in cents.
 */
import type { BookingSettings, createOrderApi, indexApi } from '@/api/booking'
import { Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { type Clock, minutesOf } from '../../kit/clock'
import { Input } from '../../kit/input'
import { sum, toCents } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import { owned } from '../../kit/users'
import { type Bill, openBill, PAYMENT_TIME } from '../payments/bills'
import { findStore } from '../stores/catalog'
import { hoursOf } from '../stores/records'

const DAY = 86_400_000
const DAYS = 7

/** Prices in ringgit */
const TIMES: [start: string, price: number][] = [
  ['11:30', 0],
  ['12:30', 0],
  ['14:00', 0],
  ['18:00', 5.5],
  ['19:30', 5.5],
  ['21:00', 0],
]
/**
 * The app names a table by its place here, so the order of the rows is part of the exchange with
 * it.
 */
const TABLES: [name: string, min: number, max: number, price: number, icon: string][] = [
  ['大厅', 1, 4, 0, 'chair'],
  ['靠窗卡座', 2, 6, 10, 'couch-and-lamp'],
  ['包间', 6, 12, 20, 'door'],
]
const WEEKEND_PRICE = 10

interface Booking {
  id: number
  uid: number
  sid: number
  text: string
  people: number
  /** Free ones have none */
  bill?: Bill
}
const bookings = owned((): Booking[] => [])

/** Today's times that are over can't be had any more; a day may have none left. */
function bookingDates(clock: Clock): BookingSettings['bookingDate'] {
  return Array.from({ length: DAYS }, (_, place) => {
    const at = clock.now() + place * DAY
    // Weekdays run from 1 for Monday to 7 for Sunday, as the lookup of the day's character shows;
    // above 5 is the weekend.
    const { weekday, date, minutes } = clock.local(at)
    // A place of 0 is today, where a time must lie strictly ahead: at 12:30 sharp the 12:30 table
    // is gone. Later days keep every time.
    const times = TIMES.filter(([start]) => place || minutesOf(start) > minutes)
    return {
      date: `${place ? `周${'一二三四五六日'[weekday - 1]}` : '今天'} ${date.slice(5)}`,
      price: weekday > 5 ? WEEKEND_PRICE : 0,
      times: times.map(([start, price]) => ({ start, price })),
    }
  })
}

/**
 * Anything but an object turns into an empty Input, so a malformed body ends in the refusal below
 * instead of a type error.
 */
const fieldsOf = (value: unknown) => new Input(typeof value === 'object' && value ? { ...value } : {})

/** What is booked and what it costs, in cents. */
function readChoice(input: Input, clock: Clock) {
  const choice = fieldsOf(input.fields.finalChooseResultData)
  const places = fieldsOf(choice.fields.indexData)
  // An absent index falls back to -1, which finds nothing in an array, so absent and out-of-range
  // places are refused by the same test.
  const day = bookingDates(clock)[places.number('dateIndex', -1)]
  const time = day?.times?.[places.number('timesIndex', -1)]
  const [name, min, max, tablePrice] = TABLES[places.number('bookingTypeIndex', -1)] ?? []
  // The index counts up from the table's minimum: for 靠窗卡座, which starts at 2, index 3 means 5
  // people. A missing index gives 1, below the minimum, and is refused.
  const people = Number(min) + places.number('peopleOptionsIndex', -1)
  if (!day || !time || !name || people < Number(min) || people > Number(max))
    throw new Refusal('请选择订座时间和人数')
  // Must match the text the app puts together, character by character, or every booking would be
  // refused as outdated.
  const text = `${day.date} ${time.start} ${name} ${people}人`
  // The lists get shorter as the day goes by: the same places may mean a later time by now.
  if (text !== choice.text('chooseData')) throw new Refusal('所选时间已过，请重新选择')
  // Day, time and table add up: 包间 at 18:00 on a Saturday is 10 + 5.5 + 20, so 3550 cents.
  return { text, people, fee: sum([day.price, time.price, tablePrice].map(price => toCents(Number(price)))) }
}

export const tableBookingArea: Area = {
  calls({ open, post }, platform) {
    open.get<typeof indexApi>('api/user.orderTable.index/index', ({ input, origin }) => {
      const store = findStore(platform, input.number('sid'))
      const [startTime, endTime] = hoursOf(store)
      return {
        data: {
          store: { logo: origin + store.logo, title: store.title },
          startTime,
          endTime,
          bookingDate: bookingDates(platform.clock),
          orderTableType: TABLES.map(([name, min, max, price, icon]) => ({
            name,
            min,
            max,
            price,
            image: origin + goodsPath(icon, name),
          })),
          content:
            '<p>1. 座位为您保留 15 分钟，迟到请致电餐厅。</p><p>2. 晚市、周末、卡座与包间另收订座费，到店可抵餐费。</p>',
        },
      }
    })

    post<typeof createOrderApi>('api/user.orderTable.index/createOrder', ({ input, user }) => {
      const store = findStore(platform, input.number('sid'))
      // The fee is split off here, so only the text and the number of people go into the booking;
      // the amount lives in the bill.
      const { fee, ...choice } = readChoice(input, platform.clock)
      const id = platform.nextId()
      // A fee of 0 opens no bill, and the answer then has is_pay 1, as nothing is left to pay.
      const bill = fee
        ? openBill(platform, {
            id,
            type: 'orderTable',
            uid: user.uid,
            title: `${store.title}订座`,
            fee,
            deadline: platform.clock.now() + PAYMENT_TIME,
          })
        : undefined
      bookings(platform).push({ id, uid: user.uid, sid: store.id, ...choice, bill })
      return { data: { is_pay: bill ? 0 : 1, id } }
    })
  },
}
