/*
 * Answers the calls for browsing sights and previewing an order, and joins them with the order
 * calls and seed into one area. The catalogue comes from sights.ts; day prices, stock and the
 * reading of a cart line come from orders.ts, so the calendar, the preview and a submit agree on
 * them. Search, list, details and calendar are registered through open.post, the preview through
 * post. Amounts stay in cents until a record is built, where toRinggit converts them.
 */
import type * as client from '@/api/ticket'
import type { Api } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { findSight, orderCalls, periodOf, priceOn, readLine, SERVICE, seedOrders, stockOf } from './orders'
import { CATS, type Kind, pictureOf, SIGHTS, type Sight } from './sights'

const DAY = 86_400_000
/**
 * The calendar covers the current month and the two after it.
 */
const MONTHS = 3

/**
 * Counts sold-out kinds too: sight 2 gives 15800, the price of a kind whose stock is 0. A sight
 * needs at least one kind, as Math.min of nothing is Infinity.
 */
const lowest = ({ kinds }: Sight) => Math.min(...kinds.map(({ price }) => price))
/**
 * The compared price lies 1000 cents above the lowest one: sight 1 has 2990, so 3990 is converted.
 */
const marketPrice = (sight: Sight) => toRinggit(lowest(sight) + 1000)

/**
 * The keys must match those of the sort filter below, since the list call looks the sent key up
 * here.
 */
const ORDERS: Record<string, (a: Sight, b: Sight) => number> = {
  sales: (a, b) => b.sales - a.sales,
  price: (a, b) => lowest(a) - lowest(b),
}
/**
 * Each field is the name of an input that the list call reads, and each key is the value it
 * compares. The regions come from the catalogue, without duplicates, so a new sight brings its
 * region along.
 */
const FILTERS: client.TicketFilter[] = [
  {
    field: 'sort',
    title: '智能排序',
    list: [
      { key: 'sales', value: '销量最高' },
      { key: 'price', value: '价格最低' },
    ],
  },
  {
    field: 'region',
    title: '全部地区',
    list: [...new Set(SIGHTS.map(({ region }) => region))].map(region => ({ key: region, value: region })),
  },
]

function detailRecord(platform: Platform, sight: Sight, origin: string): client.TicketGoodsDetail {
  const { name, about, tags, kinds, validDays } = sight
  const cover = origin + pictureOf(sight)
  const [lat, lng] = sight.at
  const period = periodOf(platform, sight)
  // No day is chosen yet for a dated ticket, so its full daily quota is shown; a ticket with a
  // period shows what is left in all.
  const stock = (kind: Kind) => (validDays ? stockOf(platform, sight, kind, period.start) : kind.stock)
  // The kinds keep their catalogue order here, because readLine later takes a kind by its
  // position. use_attr is 0 for a single kind with stock, as in sight 4, and 1 for sight 6, whose
  // one kind has stock 0.
  return {
    name,
    subtitle: about,
    tags,
    price: toRinggit(lowest(sight)),
    original_price: marketPrice(sight),
    virtual_sales: sight.sales,
    cover_url: cover,
    images_list: [
      cover,
      ...SIGHTS.filter(({ cat, id }) => cat === sight.cat && id !== sight.id)
        .map(pictureOf)
        .map(path => origin + path),
    ],
    address: sight.address,
    lat,
    lng,
    type: validDays ? 1 : 0,
    start_time: period.start,
    end_time: period.end,
    use_attr: kinds.length > 1 || !kinds[0]?.stock ? 1 : 0,
    specifications: [{ name: '票种', item: kinds.map(kind => ({ name: kind.name })) }],
    difference: kinds.map(kind => ({
      difference: [kind.name],
      price: toRinggit(kind.price),
      stock: stock(kind),
      pic: cover,
      details: `<p>${kind.name}一张，凭证件入园。</p>${SERVICE}`,
    })),
    ref_reason: `<p><b>推荐理由</b></p><p>${about}。</p>`,
    detail: `<p>${name}位于${sight.region}，建议游玩两至三小时。</p><p>开放时间：10:00 - 18:00，17:00 停止入场。</p>`,
    user_notice:
      '<p>儿童票适用于 4 至 12 岁；4 岁以下免费。</p><p>周末每张加收 RM5，以所选日期的价格为准。</p>',
    service: SERVICE,
    tel: '0321445588',
  }
}

/** The days of a month, from its first one. */
function monthOf(platform: Platform, ahead: number, { sight, kind }: { sight: Sight; kind: Kind }) {
  const today = platform.clock.local().date
  // Midnight in UTC has no daylight-saving shifts, so the month divides evenly into steps of DAY.
  const first = new Date(`${today.slice(0, 7)}-01T00:00:00Z`)
  // Date.UTC carries over the end of a year: December is month 11, and one ahead gives 12, which
  // is January of the next year.
  const start = Date.UTC(first.getUTCFullYear(), first.getUTCMonth() + ahead)
  const end = Date.UTC(first.getUTCFullYear(), first.getUTCMonth() + ahead + 1)
  // Days before today stay in the list with status 0, so each month is complete. Dates compare
  // correctly as text because they are written year first with padded numbers.
  return Array.from({ length: (end - start) / DAY }, (_, place): client.TicketDay => {
    const date = new Date(start + place * DAY).toISOString().slice(0, 10)
    return {
      date,
      price: toRinggit(priceOn(sight, kind, date)),
      status: date >= today && stockOf(platform, sight, kind, date) > 0 ? 1 : 0,
    }
  })
}

function calls(api: Api, platform: Platform) {
  const { open, post } = api
  open.post<typeof client.getTicketGoodsSearchPage>('api/user.ticket.goods/searchPage', () => ({
    data: { search: FILTERS, cats: CATS },
  }))
  open.post<typeof client.getTicketGoodsList>('api/user.ticket.goods/list', ({ input, origin }) => {
    const cat = input.number('cat_id')
    const region = input.text('region')
    // A cat_id of 0 or an empty region leaves that condition out. An unknown sort falls back to a
    // comparator that returns 0, which keeps the catalogue's order.
    const found = SIGHTS.filter(sight => (!cat || sight.cat === cat) && (!region || sight.region === region))
    return {
      data: input.page(found.toSorted(ORDERS[input.text('sort')] ?? (() => 0)), 6).map(sight => ({
        id: sight.id,
        name: sight.name,
        cover_url: origin + pictureOf(sight),
        tags: sight.tags,
        price: toRinggit(lowest(sight)),
        original_price: marketPrice(sight),
        sales: sight.sales,
      })),
    }
  })
  open.post<typeof client.getTicketGoodsDetails>('api/user.ticket.goods/details', ({ input, origin }) => ({
    data: detailRecord(platform, findSight(input.number('goods_id')), origin),
  }))
  open.post<typeof client.getTicketGoodsBookDateList>('api/user.ticket.goods/bookDateList', ({ input }) => {
    // readLine also checks num, so the line must hold a valid quantity although the calendar uses
    // just its sight and kind.
    const line = readLine(input.fields.cart_list)
    return {
      data: Array.from({ length: MONTHS }, (_, ahead) => ({ date_list: monthOf(platform, ahead, line) })),
    }
  })
  post<typeof client.getTicketGoodsOrderPreview>(
    'api/user.ticket.goods_order/submit_preview',
    ({ input, origin }) => {
      const { sight, kind, num } = readLine(input.fields.cart_list)
      // The place in the array is the number of days ahead: 0 for the first title, 1 for the
      // second. The price includes a weekend's extra, and status 1 means at least one ticket is
      // left, whatever num is.
      const near = ['今天', '明天'].map((title, ahead) => {
        const { date } = platform.clock.local(platform.clock.now() + ahead * DAY)
        return {
          title,
          date: date.slice(5),
          date1: date,
          price: toRinggit(priceOn(sight, kind, date)),
          status: stockOf(platform, sight, kind, date) > 0 ? 1 : 0,
        }
      })
      // The last entry stands for picking another day, so it has no date1 or price and a status of
      // -1. The card shows the kind's base price; the price of a day is in book_date.
      return {
        book_date: [...near, { title: '更多', date: '日期', date1: '', price: '', status: -1 }],
        card_list: [
          {
            cover: origin + pictureOf(sight),
            name: sight.name,
            attr_str: kind.name,
            num,
            price: toRinggit(kind.price),
          },
        ],
      }
    },
  )
  orderCalls(api, platform)
}

/** Tickets to sights, for a day or a period, and the orders for them. */
export const attractionsArea: Area = { calls, seed: seedOrders }
