/*
 * Holds the fixed rental offer and works out its prices. Compact rows by group are unfolded into
 * VEHICLES, with ids taken from their places in the table. A period goes through chargedDays to a
 * number of days, then through priceOf to the parts of a price, which totalOf adds up. STORES says
 * by city where cars are handed out.
 */
import type { DoorDelivery, VehicleAttributes } from '@/api/car-rental'
import { gridIconPath } from '../../kit/pictures/paths'
import { PLACES, type Place, toPlatform } from '../../kit/places'

export interface Vehicle {
  id: number
  groupId: number
  name: string
  attributes: Required<VehicleAttributes>
  /** In cents for a day */
  rate: number
  labels: number[]
  picture: string
}

/**
 * Label ids start at 1 because the list call takes a label of 0 as no filter.
 */
export const [TO_DOOR, ELECTRIC, SEVEN_SEATS, NEW] = [1, 2, 3, 4]
export const LABELS = [
  { id: TO_DOOR, label_name: '送车上门' },
  { id: ELECTRIC, label_name: '新能源' },
  { id: SEVEN_SEATS, label_name: '七座' },
  { id: NEW, label_name: '准新车' },
]

type Row = [name: string, rate: number, engine: string, labels: number[]]
/**
 * Order matters here: moving a group or a row changes the ids of those after it, and the seeded
 * rentals name 301, 106 and 304. Rates are in cents for a day.
 */
const GROUPS: [name: string, seats: number, doors: number, icon: string, rows: Row[]][] = [
  [
    '经济型',
    5,
    4,
    'automobile',
    [
      ['宝腾 Saga 1.3', 9800, '汽油 1.3L', [TO_DOOR]],
      ['宝腾 Persona 1.6', 11800, '汽油 1.6L', [TO_DOOR]],
      ['Perodua Axia 1.0', 8800, '汽油 1.0L', [TO_DOOR, NEW]],
      ['Perodua Myvi 1.5', 10800, '汽油 1.5L', [TO_DOOR]],
      ['Perodua Bezza 1.3', 9900, '汽油 1.3L', [TO_DOOR]],
      ['丰田 Vios 1.5', 14000, '汽油 1.5L', [TO_DOOR, NEW]],
      ['本田 City 1.5', 14800, '汽油 1.5L', [TO_DOOR]],
    ],
  ],
  [
    '舒适型',
    5,
    4,
    'taxi',
    [
      ['丰田 Corolla Altis 1.8', 19800, '汽油 1.8L', [TO_DOOR]],
      ['本田 Civic 1.5T', 21800, '汽油 1.5T', [TO_DOOR, NEW]],
      ['马自达 3 2.0', 20800, '汽油 2.0L', [TO_DOOR]],
      ['丰田 Camry 2.5', 28800, '汽油 2.5L', [TO_DOOR]],
      ['比亚迪 海豹', 26800, '纯电', [TO_DOOR, ELECTRIC, NEW]],
      ['比亚迪 海豚', 17800, '纯电', [TO_DOOR, ELECTRIC]],
    ],
  ],
  [
    'SUV',
    5,
    5,
    'sport-utility-vehicle',
    [
      ['宝腾 X50 1.5T', 19200, '汽油 1.5T', [TO_DOOR]],
      ['宝腾 X70 1.8T', 23800, '汽油 1.8T', [TO_DOOR]],
      ['本田 HR-V 1.5T', 24800, '汽油 1.5T', [TO_DOOR, NEW]],
      ['本田 CR-V 1.5T', 33000, '汽油 1.5T', [TO_DOOR]],
      ['马自达 CX-5 2.0', 31800, '汽油 2.0L', [TO_DOOR]],
      ['比亚迪 元 PLUS', 22800, '纯电', [TO_DOOR, ELECTRIC]],
    ],
  ],
  [
    '商务七座',
    7,
    5,
    'minibus',
    [
      ['Perodua Alza 1.5', 18800, '汽油 1.5L', [TO_DOOR, SEVEN_SEATS]],
      ['丰田 Innova 2.0', 27800, '汽油 2.0L', [TO_DOOR, SEVEN_SEATS]],
      ['现代 Staria 2.2', 45800, '柴油 2.2T', [TO_DOOR, SEVEN_SEATS, NEW]],
      ['丰田 Alphard 2.5', 78800, '汽油 2.5L', [TO_DOOR, SEVEN_SEATS]],
    ],
  ],
  ['皮卡', 5, 4, 'pickup-truck', [['丰田 Hilux 2.4', 25800, '柴油 2.4T', []]]],
]

export const GROUP_NAMES = GROUPS.map(([name], place) => ({ id: place + 1, name }))

/**
 * The third group (2) and its fourth row (3) give (2 + 1) * 100 + 3 + 1 = 304. From a 101st row
 * on, ids would collide with those of the next group.
 */
export const VEHICLES: Vehicle[] = GROUPS.flatMap(([group_name, seats, doors, icon, rows], group) =>
  rows.map(([name, rate, engine_type, labels], place) => ({
    id: (group + 1) * 100 + place + 1,
    groupId: group + 1,
    name,
    rate,
    labels,
    attributes: {
      group_name,
      seat_num: `${seats}座`,
      door_num: `${doors}门`,
      drive_type: '自动挡',
      engine_type,
    },
    picture: gridIconPath(icon, (group * 70 + place * 47) % 360),
  })),
)

/**
 * Coordinates pass through toPlatform, so entries below are written as they are before that
 * conversion.
 */
const abroad = (name: string, address: string, lat: number, lng: number): Place => ({
  name,
  address,
  ...toPlatform({ lat, lng }),
})
/** Where cars are handed out, by city */
export const STORES: Record<string, Place> = {
  吉隆坡: PLACES.find(({ name }) => name.includes('KL Sentral')) ?? abroad('吉隆坡门店', '', 3.134, 101.6865),
  槟城: abroad('槟城国际机场', 'Bayan Lepas, Pulau Pinang', 5.2971, 100.2769),
  新山: abroad('新山中央车站 JB Sentral', 'Jalan Jim Quee, Johor Bahru', 1.4626, 103.7647),
  亚庇: abroad('亚庇国际机场', 'Jalan Kepayan, Kota Kinabalu', 5.9372, 116.0512),
  兰卡威: abroad('兰卡威国际机场', 'Padang Matsirat, Langkawi', 6.3297, 99.7287),
}

const HOUR = 3_600_000
/** The days that a period is charged for: what is over full days counts half up to 12 hours, else whole. */
export function chargedDays(milliseconds: number): number {
  // A started hour counts as a whole one: 36 hours and a minute are 37.
  const hours = Math.ceil(milliseconds / HOUR)
  const rest = hours % 24
  // 36 hours are 1 day with 12 over, so 1.5; 37 hours have 13 over, so 2. A rental of up to 12
  // hours would come to 0.5 and is raised to 1.
  return Math.max(1, Math.floor(hours / 24) + (rest > 12 ? 1 : rest > 0 ? 0.5 : 0))
}

/**
 * In cents. The deposit is a part of its own, so it can be shown and refunded apart from the rent.
 */
export interface RentalPrice {
  rent: number
  deposit: number
  handling: number
  delivery: number
  pickup: number
}

/** In cents */
export function priceOf({ rate }: Vehicle, days: number, toDoor: DoorDelivery): RentalPrice {
  // 3000 cents for each way, and nothing when the car is collected and returned at a store.
  const trip = toDoor === 1 ? 3000 : 0
  // Days can end in a half. The rates are multiples of 100, so rent stays in whole cents: 9800 *
  // 1.5 = 14700.
  return { rent: rate * days, deposit: 30_000, handling: 1500, delivery: trip, pickup: trip }
}
/**
 * Includes the deposit, so the fee of an order is more than the rental itself costs.
 */
export const totalOf = (price: RentalPrice) =>
  price.rent + price.deposit + price.handling + price.delivery + price.pickup
