// The platform's records as they travel to the app.
import type { GoodsRow, ListedGoods, StoreRow } from '@/api/store'
import { type GuestCall, Refusal } from '../../kit/api'
import { type Clock, minutesOf } from '../../kit/clock'
import { written } from '../../kit/money'
import { distanceBetween } from '../../kit/places'
import type { Goods, Store } from './catalog'
import { round, unitPrice } from './specs'

/**
 * Turns distance into riding time for delivery_time, which is then rounded to 5 minutes: 18
 * minutes of preparation and 1300 metres make 23, shown as 25.
 */
const RIDER_METRES_A_MINUTE = 260
const flag = (value: unknown) => (value ? 1 : 0)

/** Hours may run past midnight. */
export function isWithin([open, close]: [string, string], minutes: number) {
  // From 22:00 to 02:00 is 1320 to 120, so the range wraps and either test is enough: minute 60
  // passes as it is no later than 120.
  const [from, to] = [minutesOf(open), minutesOf(close)]
  // Both ends count as open.
  return from <= to ? minutes >= from && minutes <= to : minutes >= from || minutes <= to
}

/** Most stores never close, because people work with this server at every hour. */
const USUAL: [string, string] = ['00:00', '23:59']
export const hoursOf = (store: Store) => store.traits.hours ?? USUAL
export const isInBusiness = (store: Store, clock: Clock) => isWithin(hoursOf(store), clock.local().minutes)
/**
 * Resting is a switch of its own that wins over the hours; a store can be in business by the clock
 * and still take no orders.
 */
export const takesOrders = (store: Store, clock: Clock) => !store.traits.resting && isInBusiness(store, clock)

/** Some sections are sold at certain hours alone: a lunch menu, for instance. */
export function checkHours({ categories }: Store, { cid, title }: Goods, clock: Clock) {
  // Goods whose category has no window, or isn't found, are sold at all hours.
  const window = categories.find(({ id }) => id === cid)?.window
  // The weekday is compared as text with the comma-separated week, and both the day and the time
  // have to fit.
  const { weekday, minutes } = clock.local()
  if (
    !window ||
    (window.week.split(',').includes(String(weekday)) && isWithin([window.from, window.to], minutes))
  )
    return
  throw new Refusal(`${title}仅在${window.from}-${window.to}供应`)
}

/**
 * The group-buy cuisine is tested first, so such a store stays kind 1 even if it has a link.
 */
export const kindOf = (store: Store) => (store.cuisine === '团购' ? 1 : store.traits.link ? 2 : 0)

/** What a group-buy voucher says beside its price. */
export const voucherTerms = ({ price, oldPrice, sold, buyLimit }: Goods) => ({
  zhijiang: oldPrice ? round(oldPrice - price) : 0,
  tuangouquan_rate: `${40 + (sold % 55)}%`,
  is_support_buy_at_once: buyLimit ? 0 : 1,
})

/**
 * Without a special price bargain_price keeps the falsy value it had, whereas goodsRow sends an
 * empty text.
 */
export const listedGoods = (
  goods: Goods,
  origin: string,
): ListedGoods & { bargain_price: number | string } => ({
  id: goods.id,
  thumb: origin + goods.picture,
  title: goods.title,
  price: written(goods.price),
  old_price: written(goods.oldPrice || goods.price),
  bargain_price: goods.specialPrice && written(goods.specialPrice),
})

/**
 * Each label appears only if the store has what it promises, and the order here is the order
 * shown.
 */
function labels({ traits, goods }: Store) {
  const special = goods.find(({ specialPrice }) => specialPrice)
  return [
    ...(traits.freeDeliveryFrom ? [`满${traits.freeDeliveryFrom}免配送费`] : []),
    ...(special ? [`限时特价 RM${written(special.specialPrice)}起`] : []),
    ...(goods.some(({ promoted }) => promoted) ? ['折扣商品'] : []),
    ...(traits.vip ? ['会员9折'] : []),
  ].map(title => ({ title }))
}

/** The fields that store lists and the store's own record share. */
export function storeFields(store: Store, { position, origin }: GuestCall, clock: Clock) {
  const { traits } = store
  const distance = distanceBetween(store, position)
  // Only a missing fee becomes 4; a fee of 0 stays free.
  const fee = traits.deliveryFee ?? 4
  // With feeByDistance the fee travels as an object holding start_fee, otherwise as a plain
  // number, so readers of delivery_price have to check delivery_fee_mode, 2 or 1.
  return {
    id: store.id,
    title: store.title,
    logo: origin + store.logo,
    score: store.score,
    sailed: store.sold,
    is_rest: flag(traits.resting),
    is_in_business: flag(isInBusiness(store, clock)),
    delivery_time: Math.round((store.preparation + distance / RIDER_METRES_A_MINUTE) / 5) * 5,
    delivery_title: 'Korrin配送',
    delivery_type: traits.modes ?? 3,
    delivery_fee_mode: traits.feeByDistance ? 2 : 1,
    delivery_price: traits.feeByDistance ? { start_fee: fee } : fee,
    delivery_free_price: traits.freeDeliveryFrom ?? 0,
    send_price: traits.minimumOrder ?? 0,
    distance,
    address_type: 0,
    activity: { labels: labels(store) },
    vip_is_open: flag(traits.vip),
    pageShowType: traits.layout ?? 1,
    ...(traits.cardDiscount
      ? {
          discountCardInfo: {
            takeout_discount: traits.cardDiscount[0],
            in_store_discount: traits.cardDiscount[1],
          },
        }
      : {}),
  }
}

/**
 * Adds to the shared fields what only lists need. The shared fields are spread first, so a field
 * of the same name added here would win.
 */
export function storeRow(store: Store, call: GuestCall, clock: Clock): StoreRow {
  const { traits, goods } = store
  const [open, close] = hoursOf(store)
  const groupBuy = kindOf(store) === 1
  // Closed by the hours alone. A resting store is left out, since its opening time says nothing
  // about when it takes orders again.
  const shut = !traits.resting && !isInBusiness(store, clock)
  return {
    ...storeFields(store, call, clock),
    thumb: call.origin + store.front,
    lat: store.lat,
    lng: store.lng,
    address: `吉隆坡${store.address}`,
    telephone: store.telephone,
    business_hours: [{ s: open, e: close }],
    content:
      traits.notice ??
      `招牌：${goods
        .slice(0, 2)
        .map(({ title }) => title)
        .join('、')}`,
    rest_reserve_cn: shut ? `${open} 开始营业，可先逛逛菜单` : '',
    is_haodian: kindOf(store),
    custom_links: traits.link ?? '',
    store_diy_page_id: traits.diyPage ?? 0,
    store_type: groupBuy ? 2 : 1,
    tie_num: store.sold % 90,
    show_store_info: traits.hidesFees ? 'store_distance' : '',
    tuangouquanInfo: groupBuy
      ? goods.slice(0, 3).map(({ title, price, oldPrice }) => ({
          title,
          price: written(price),
          old_price: written(oldPrice || price),
        }))
      : [],
  }
}

/**
 * Set meals are not counted here; is_api looks at combo separately.
 */
const hasChoice = ({ attributes, options, addOns }: Goods) => attributes.length > 0 || options || addOns

/**
 * Prices are written out as text and flags as 0 or 1. is_materials covers add-ons and set meals
 * alike. The stock passes unchanged, negative values included.
 */
export const goodsRow = (goods: Goods, origin: string, inCart: number): GoodsRow => ({
  cid: goods.cid,
  id: goods.id,
  title: goods.title,
  thumb: origin + goods.picture,
  label: goods.specialPrice ? '限时' : goods.promoted ? '折扣' : '',
  content: goods.content,
  sailed: goods.sold,
  price: written(goods.price),
  old_price: written(goods.oldPrice || goods.price),
  bargain_price: goods.specialPrice ? written(goods.specialPrice) : '',
  is_attrs: flag(goods.attributes.length),
  is_options: flag(goods.options),
  is_materials: flag(goods.addOns || goods.combo),
  totalnum: inCart,
  total: goods.stock,
  buy_limit: goods.buyLimit,
  // A brand offers its set meals to choose from; what has ordinary choices is the platform's here.
  is_api: flag(goods.combo || (goods.outside && !hasChoice(goods))),
})

/** Tenths of the regular price: 8.5 is 15 percent off. */
const discountOf = (goods: Goods) =>
  round((unitPrice(goods) / (goods.oldPrice || goods.price)) * 10).toFixed(1)

/** A store as a promotion shows it, with its best goods. */
export const brandStore = (store: Store, call: GuestCall, clock: Clock) => {
  // Goes through the full row so that fee, delivery time and notice follow the same defaults as in
  // the store lists.
  const row = storeRow(store, call, clock)
  return {
    id: store.id,
    title: store.title,
    logo: call.origin + store.logo,
    content: row.content ?? '',
    score: store.score,
    sailed: store.sold,
    delivery_time: row.delivery_time ?? 0,
    delivery_price: row.delivery_price ?? 0,
    delivery_type: row.delivery_type,
    is_haodian: row.is_haodian,
    custom_links: row.custom_links,
    pageShowType: row.pageShowType,
    goods: store.goods
      .slice(0, 6)
      .map(goods => ({ ...listedGoods(goods, call.origin), discount: discountOf(goods) })),
  }
}
