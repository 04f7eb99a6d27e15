/*
 * Answers the calls for browsing homestays: the list with search and sorting, one homestay with
 * its houses, a house with its rooms, and a calendar of full nights. Homestays and houses come
 * from fixed tables; what changes is the user's collection marks, kept here, and the bookings,
 * which are asked through freeRooms. Calls in `open` also serve visitors without a user, while
 * collecting needs one. homestayArea joins these calls with those for orders and passes on the
 * seeding.
 */
import type * as client from '@/api/tour'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { coverPath, goodsPath } from '../../kit/pictures/paths'
import { distanceBetween, type Position } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { marks } from '../../kit/users'
import { freeRooms, orderCalls, seedOrders } from './orders'
import { findHouse, HOMESTAYS, type Homestay, type House, policy } from './stores'

const DAY = 86_400_000
const collected = marks()
/**
 * A house is advertised at the price of its cheapest room, converted from cents. It needs at least
 * one room, because Math.min of nothing is Infinity.
 */
const priceOf = ({ rooms }: House) => toRinggit(Math.min(...rooms.map(({ price }) => price)))

/**
 * Shared by the list and the detail call, so both show the same data. `longitude` carries a pair,
 * latitude first. The picture numbers step by 40 from id * 61: homestay 2 gets 122, 162 and 202.
 */
const storeRecord = ({ id, name, icon, tags, place }: Homestay, origin: string, from: Position) => ({
  id,
  name,
  tags,
  address: place.address,
  banner: [icon, 'bed', 'bathtub'].map((picture, index) => origin + coverPath(picture, id * 61 + index * 40)),
  longitude: [place.lat, place.lng] satisfies [number, number],
  distance: distanceBetween(from, place),
})

/**
 * Goes out as a JSON string, and only for villas; other houses send an empty string.
 */
const FACILITIES = {
  one: ['每日打扫', '行李寄存'],
  two: ['无线网络', '空调', '洗衣机'],
  three: ['热水', '吹风机', '毛巾'],
  four: ['冰箱', '电磁炉'],
  five: ['泳池', '烧烤炉'],
  nine: { room_num: 4, livingRoom: 3, bathRooms: 4, kitchen: 1, balcony: 1 },
}

/**
 * Keys are the sort codes of the client. Code 1, by distance, is absent because it needs the
 * caller's position and is handled in the list call. `lowest` is declared further down, which
 * works because these functions first run after the module has loaded.
 */
const SORTS: Record<number, (a: Homestay, b: Homestay) => number> = {
  2: (a, b) => lowest(b) - lowest(a),
  3: (a, b) => lowest(a) - lowest(b),
  4: (a, b) => b.id - a.id,
}
/**
 * A homestay without houses counts as 0 rather than Infinity, so it comes first when sorting
 * upwards by price and last when sorting downwards.
 */
const lowest = ({ houses }: Homestay) => (houses.length ? Math.min(...houses.map(priceOf)) : 0)

function storeCalls({ open, post }: Api, platform: Platform) {
  open.post<typeof client.UserStoreList>('api/user.tour.store/list', ({ input, origin, position, user }) => {
    const keyword = input.text('keyword').trim()
    const sort = input.number('sort')
    // An empty keyword is contained in every string and so filters nothing. For an unknown sort
    // code the comparison gives 0, and the stable sort keeps the order of the table.
    const found = HOMESTAYS.filter(
      ({ id, name, place }) =>
        `${name}${place.address}`.includes(keyword) &&
        (!input.number('is_collection') || collected.has(platform, user, id)),
    ).toSorted(
      SORTS[sort] ??
        ((a, b) =>
          sort === 1 ? distanceBetween(a.place, position) - distanceBetween(b.place, position) : 0),
    )
    return input.page(found).map(store => storeRecord(store, origin, position))
  })
  open.post<typeof client.UserStoreInfo>('api/user.tour.store/info', ({ input, origin, position, user }) => {
    const store = HOMESTAYS.find(({ id }) => id === input.number('store_id'))
    if (!store) throw new Refusal('民宿不存在或已下架')
    const record = storeRecord(store, origin, position)
    return {
      info: {
        ...record,
        logo: record.banner[0] ?? '',
        tel: store.tel,
        dec: `<p>${store.about}</p>`,
        policy,
      },
      is_collection: collected.has(platform, user, store.id) ? 1 : 0,
      house_list: store.houses.map(house => ({
        id: house.id,
        name: house.name,
        cover_url: origin + coverPath(house.icon, house.id * 23),
        price: priceOf(house),
        time_type: { type: house.unit },
        house_count: house.guests,
        house_bed_num: house.beds,
        tip_title: house.label,
        status: house.isOpen ? 1 : 0,
      })),
    }
  })
  post<typeof client.HotelUserCollectionSubmit>('api/user.tour.store/collect', ({ input, user }) => {
    const id = input.number('id')
    // One call serves both directions: it reads the mark and stores the opposite, so sending it
    // twice restores the first state.
    const isOn = !collected.has(platform, user, id)
    collected.set(platform, user, id, isOn)
    return { msg: isOn ? '收藏成功' : '已取消收藏' }
  })
}

function houseCalls({ open }: Api, platform: Platform) {
  open.post<typeof client.UserHouseDetails>('api/user.tour.house/details', ({ input, origin, user }) => {
    const found = findHouse(input.number('id'))
    if (!found) throw new Refusal('房间不存在或已下架')
    const { homestay, house } = found
    // Empty dates overlap with no stay, so before any are chosen all rooms count as free. If none
    // is free, is_book becomes 0 and house_room falls back to all rooms, which keeps names and
    // prices on the page.
    const free = freeRooms(platform, house, input.text('start_date'), input.text('end_date'), user?.uid)
    const pictures = [house.icon, 'bathtub'].map(icon => origin + coverPath(icon, house.id * 23))
    // Already in ringgit, so the member price of 90 percent is rounded to whole cents: 120.5 * 90
    // is 10845, and dividing by 100 gives 108.45.
    const price = priceOf(house)
    return {
      form: {
        id: house.id,
        store_id: homestay.id,
        name: house.name,
        price,
        member_price: Math.round(price * 90) / 100,
        cover_url: pictures[0] ?? '',
        banner_url: pictures,
        is_book: free.length ? 1 : 0,
        is_free_house: house.isFree ? 1 : 0,
        is_villa: house.isVilla ? 1 : 0,
        time_type: { min: house.least, max: house.most },
        house_room: (free.length ? free : house.rooms).map(room => ({
          id: room.id,
          name: room.name,
          price: toRinggit(room.price),
        })),
        house_count: house.guests,
        house_bed_num: house.beds,
        house_area: house.area,
        house_bed: [{ name: '大床', size: '1.8×2.0米', num: house.beds }],
        service_facilities: [
          ['antenna-bars', '无线网络'],
          ['snowflake', '空调'],
          ['shower', '热水淋浴'],
        ].map(([icon = '', title = '']) => ({ icon_url: origin + goodsPath(icon, title), title })),
        facility: house.isVilla ? JSON.stringify(FACILITIES) : '',
        room_desc: `<p>${house.about}</p>`,
        lat: homestay.place.lat,
        lng: homestay.place.lng,
        address: homestay.place.address,
      },
    }
  })
  open.post<typeof client.HotelRoomReserveList>('api/user.tour.house/book_date_list', ({ input, user }) => {
    const house = findHouse(input.number('id'))?.house
    // An unknown house gives an empty calendar here, where the details call refuses.
    if (!house) return []
    const [year = 0, month = 1] = platform.clock.local().date.split('-').map(Number)
    const text = (time: number) => new Date(time).toISOString().slice(0, 10)
    return [0, 1, 2].map(ahead => {
      // Date.UTC carries a month beyond December into the next year, so the three months may cross
      // it. The distance to the next first of the month is the number of days, 29 for February
      // 2040. UTC days all last 24 hours, which keeps the division by DAY whole.
      const first = Date.UTC(year, month - 1 + ahead, 1)
      const days = (Date.UTC(year, month + ahead, 1) - first) / DAY
      return {
        date_list: Array.from({ length: days }, (_, day) => {
          const night = first + day * DAY
          // Each night is tested as a stay of its own, up to the following day. The user's own
          // unpaid order doesn't make a night full, as a new order would replace it.
          const isFull = !freeRooms(platform, house, text(night), text(night + DAY), user?.uid).length
          return { status: isFull ? 1 : 0, title: isFull ? '满房' : '', price: priceOf(house) }
        }),
      }
    })
  })
}

/** Homestays: their houses by the night or by longer periods, and the stays. */
export const homestayArea: Area = {
  calls(api, platform) {
    storeCalls(api, platform)
    houseCalls(api, platform)
    orderCalls(api, platform)
  },
  seed: seedOrders,
}
