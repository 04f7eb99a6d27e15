import { type GuestCall, Refusal, type UserCall } from '../../kit/api'
import type { Clock } from '../../kit/clock'
import type { Input } from '../../kit/input'
import { sum, timesCents, toCents } from '../../kit/money'
import { distanceBetween } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import type { User } from '../../kit/users'
import { type Address, addresses } from '../accounts/addresses'
import { type Benefit, redPackets, usableBenefits, vouchers } from '../benefits/benefits'
import { cardDeadline } from '../discount-cards'
import type { Discount, Fees } from '../orders/pricing'
import { priceCart } from '../stores/cart'
import { findStore, type Store } from '../stores/catalog'
import { memberLevel } from '../stores/membership'
import { checkHours, takesOrders } from '../stores/records'
import { type Slot, type SlotDay, slotDays } from './slots'

/** Metres from a store to which its riders go */
const DELIVERY_RANGE = 8000
/** Metres that the start of a fee by distance covers; each further kilometre costs a ringgit. */
const START_RANGE = 3000
const PICKUP_ONLY = 2
const DELIVERY_ONLY = 1
const TAKE_AWAY = 1

interface Service {
  delivers: boolean
  /** Eaten at the store: nothing is packed. */
  eatsIn: boolean
}

interface Surcharge {
  name: string
  fee: number
}
const SURCHARGES: Surcharge[] = [
  { name: '一次性餐具', fee: 50 },
  { name: '保温袋', fee: 200 },
]

/** A store's cart on its way to an order, priced for the choices that the call names. */
export interface Checkout {
  store: Store
  cart: ReturnType<typeof priceCart>
  service: Service
  address?: Address
  days: SlotDay[]
  day?: SlotDay
  slot?: Slot
  fees: Fees
  /** The delivery fee of a slot */
  deliveryAt: (slot?: Slot) => number
  discounts: Discount[]
  surcharges: Surcharge[]
}

function readService({ traits }: Store, input: Input): Service {
  const modes = traits.modes ?? 3
  const delivers = modes === DELIVERY_ONLY || (modes !== PICKUP_ONLY && input.number('order_type', 1) !== 2)
  const kind = traits.pickupModes ?? input.number('ziti_type', input.number('zitiType', TAKE_AWAY))
  return { delivers, eatsIn: !delivers && kind !== TAKE_AWAY }
}

/** Ordered together with others */
export const isGroupMeal = (input: Input) => input.number('spellrice') === 1

export const isInRange = (store: Store, address: Address) => distanceBetween(store, address) <= DELIVERY_RANGE

/** The chosen address, else the default one, else one that the store delivers to. */
function readAddress(platform: Platform, { input, user }: UserCall, store: Store) {
  const own = addresses(platform).filter(({ uid }) => uid === user.uid)
  const chosen = own.find(({ id }) => id === input.number('address_id'))
  const usual = own.toSorted((a, b) => Number(b.isDefault) - Number(a.isDefault))
  return chosen ?? usual.find(address => isInRange(store, address)) ?? usual[0]
}

/** Undefined when the order is large enough to be brought for nothing. */
function deliveryFee({ traits, ...store }: Store, goods: number, address?: Address) {
  if (traits.freeDeliveryFrom && goods >= toCents(traits.freeDeliveryFrom)) return undefined
  const start = toCents(traits.deliveryFee ?? 4)
  if (!traits.feeByDistance || !address) return start
  const further = Math.max(0, distanceBetween(store, address) - START_RANGE)
  return start + Math.ceil(further / 1000) * 100
}

/** The best price that the user's memberships give; it is the goods that get cheaper. */
function memberDiscount(
  platform: Platform,
  user: User,
  store: Store,
  service: Service,
  goods: number,
): Discount[] {
  const { vip, cardDiscount } = store.traits
  const level = vip && memberLevel(platform, user, store)
  const hasCard = cardDiscount && cardDeadline(platform, user) > platform.clock.now()
  const offers = [
    ...(level ? [{ name: `会员${level.discount / 10}折`, rate: level.discount / 10 }] : []),
    ...(hasCard ? [{ name: '省钱卡优惠', rate: cardDiscount[service.delivers ? 0 : 1] }] : []),
  ].toSorted((a, b) => a.rate - b.rate)
  return offers.slice(0, 1).map(({ name, rate }) => ({
    type: 'member',
    name,
    fee: timesCents(goods, 1 - rate / 10),
  }))
}

export function openCheckout(platform: Platform, call: UserCall, sid = call.input.number('sid')): Checkout {
  const { input, user } = call
  const store = findStore(platform, sid)
  const cart = priceCart(platform, String(user.uid), sid)
  if (!cart.lines.length) throw new Refusal('购物车是空的，请先选择商品')

  const { traits } = store
  const service = readService(store, input)
  const address = readAddress(platform, call, store)
  const goods = toCents(cart.goodsTotal)
  const days = slotDays(store, platform.clock)
  const day = days.find(({ name }) => name === input.text('predict_day_cn')) ?? days[0]
  // A batch has its own time: one that was chosen for a pickup costs nothing here.
  const place = service.delivers && traits.batches ? 0 : input.number('predict_index')
  const slot = day?.slots[place] ?? day?.slots[0]
  const base = service.delivers ? deliveryFee(store, goods, address) : undefined
  // Free delivery is free at every hour.
  const deliveryAt = (slot?: Slot) => {
    if (base === undefined) return 0
    return base + (isGroupMeal(input) ? 0 : (slot?.rush ?? 0))
  }
  return {
    store,
    cart,
    service,
    address,
    days,
    day,
    slot,
    fees: {
      goods,
      box: service.eatsIn ? 0 : toCents(cart.boxTotal),
      pack: service.eatsIn ? 0 : toCents(traits.packFee ?? 0),
      delivery: deliveryAt(slot),
      service: toCents(traits.serviceFee ?? 0),
    },
    deliveryAt,
    discounts: memberDiscount(platform, user, store, service, goods),
    surcharges: traits.boxFee ? SURCHARGES : [],
  }
}

/** What the chosen surcharges cost; the app names them by their place. */
export function readSurcharges({ surcharges }: Checkout, { input }: GuestCall) {
  const choices = input.fields.member_choice
  if (!Array.isArray(choices)) return 0
  return surcharges.reduce((total, { fee }, place) => total + (choices[place]?.status ? fee : 0), 0)
}

/** What was put into the cart may have sold out since, or its hours may be over. */
export function checkGoods(clock: Clock, { store, cart }: Pick<Checkout, 'store' | 'cart'>) {
  for (const { goods } of cart.lines) {
    checkHours(store, goods, clock)
    const wanted = sum(cart.lines.map(row => (row.goods === goods ? row.line.num : 0)))
    if (goods.stock >= 0 && wanted > goods.stock) throw new Refusal(`${goods.title}库存不足，请修改数量`)
  }
}

function checkMinimums({ store, cart, service, fees }: Checkout) {
  const mandatory = store.categories.filter(category => category.mandatory)
  const holds = (cid: number) => cart.lines.filter(({ goods }) => goods.cid === cid)
  if (mandatory.length && !mandatory.some(({ id }) => holds(id).length))
    throw new Refusal(`请先选择必点分类“${mandatory[0]?.title}”里的商品`)
  for (const { id, title, minimum } of store.categories) {
    const spent = toCents(holds(id).reduce((total, line) => total + line.total, 0))
    if (spent && spent < toCents(minimum)) throw new Refusal(`${title}需消费满${minimum}元`)
  }

  const missing = toCents(store.traits.minimumOrder ?? 0) - fees.goods
  if (service.delivers && missing > 0) throw new Refusal(`差${(missing / 100).toFixed(2)}元起送`)
}

/** Throws the first reason why the store would not take this order. */
export function checkOrder({ clock }: Platform, checkout: Checkout, input: Input) {
  const { store, service, address } = checkout
  if (!takesOrders(store, clock)) throw new Refusal('店铺休息中，暂时无法下单')
  checkGoods(clock, checkout)

  // A meal for a group is one portion of what is offered.
  if (!isGroupMeal(input)) checkMinimums(checkout)

  const day = input.text('predict_day_cn')
  if (day && day !== checkout.day?.name) throw new Refusal('所选时间已过，请重新选择')

  if (!service.delivers) return
  // Nothing is sent to an address that the user didn't choose.
  if (!address || address.id !== input.number('address_id')) throw new Refusal('请选择收货地址')
  if (!isInRange(store, address)) throw new Refusal('收货地址超出配送范围，请更换地址或到店自取')
}

/** The red packet and the voucher to take off, 0 for none; one that doesn't fit is refused, not dropped. */
export function readBenefits(
  platform: Platform,
  { store, fees }: Checkout,
  uid: number,
  { redPacket = 0, voucher = 0 }: { redPacket?: number; voucher?: number },
): Benefit[] {
  const offer = { uid, store, goods: fees.goods }
  const chosen = [
    ...usableBenefits(platform, redPackets(platform), offer).filter(({ id }) => id === redPacket),
    ...usableBenefits(platform, vouchers(platform), offer).filter(({ id }) => id === voucher),
  ]
  if (chosen.length < [redPacket, voucher].filter(Boolean).length)
    throw new Refusal('所选优惠已失效，请重新选择')
  return chosen
}
