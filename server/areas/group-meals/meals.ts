import type { OrderPreview } from '@/api/order/create'
import type { StoreOrderDetail } from '@/api/order/store-order'
import type { CashbackTier } from '@/api/spellrice'
import { Refusal, type UserCall } from '../../kit/api'
import { toCents } from '../../kit/money'
import { avatarPath } from '../../kit/pictures/paths'
import { byDistance, type Position } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { userById } from '../../kit/users'
import { type Checkout, isGroupMeal } from '../checkout/checkout'
import type { Slot } from '../checkout/slots'
import { type Order, orders } from '../orders/orders'
import { type Goods, type Store, storeById, stores } from '../stores/catalog'
import { review } from '../stores/data/reviewers'
import { kindOf, takesOrders } from '../stores/records'
import { changeBalance } from '../wallet/ledger'

const MINUTE = 60_000
/** Neighbours begin a new round together. */
const ROUND = 30 * MINUTE
/** From the end of a group to its meal at the door */
const COOKING = 20 * MINUTE
const SERVES_MEALS = new Set<string>(['中餐', '茶餐室', '嘛嘛档', '娘惹菜', '西式快餐', '日韩料理'])

export const TIERS: CashbackTier[] = [
  { quantity: 3, discount_price: 1 },
  { quantity: 5, discount_price: 2 },
  { quantity: 8, discount_price: 3 },
]

/** A group that orders together. Neighbours' groups have the id of their store, a user's that of its first order. */
export interface GroupMeal {
  id: number
  sid: number
  goodsId: number
  endsAt: number
  /** Who had ordered before any user of this server did */
  neighbours: string[]
}

/** Dishes of the group's menu: those with choices first */
export const mealGoods = ({ goods }: Store): Goods[] =>
  goods
    .filter(({ combo, stock }) => !combo && stock !== 0)
    .toSorted((a, b) => Number(Boolean(b.options)) - Number(Boolean(a.options)))
    .slice(0, 4)

export const mealStores = (platform: Platform, position: Position) =>
  byDistance(stores(platform), position).filter(
    store =>
      SERVES_MEALS.has(store.cuisine) &&
      kindOf(store) === 0 &&
      !store.traits.batches &&
      (store.traits.modes ?? 3) !== 2 &&
      takesOrders(store, platform.clock),
  )

export function neighboursMeal({ clock }: Platform, store: Store): GroupMeal {
  const place = store.id % 3
  return {
    id: store.id,
    sid: store.id,
    goodsId: mealGoods(store)[place]?.id ?? 0,
    endsAt: (Math.floor(clock.now() / ROUND) + 1 + place) * ROUND,
    neighbours: Array.from({ length: place + 1 }, (_, member) => review(store.id + member, 3).face),
  }
}

const isPaid = ({ bill }: Order) => Boolean(bill.paid) && !bill.refundedAt
const ordersOf = (platform: Platform, { id, endsAt }: GroupMeal) =>
  orders(platform).filter(
    order => order.groupMeal?.id === id && order.groupMeal.endsAt === endsAt && isPaid(order),
  )

/** Groups that users of this server have started, as long as they can be joined */
export const startedMeals = (platform: Platform): GroupMeal[] =>
  orders(platform).flatMap(order => {
    const meal = order.groupMeal
    return meal?.id === order.id && isPaid(order) && meal.endsAt > platform.clock.now() ? [meal] : []
  })

function findMeal(platform: Platform, id: number): GroupMeal {
  const store = storeById(platform, id)
  const meal =
    startedMeals(platform).find(meal => meal.id === id) ?? (store && neighboursMeal(platform, store))
  if (!meal) throw new Refusal('该拼单已截止，请选择其他拼单')
  return meal
}

export function membersOf(platform: Platform, meal: GroupMeal) {
  const faces = ordersOf(platform, meal).map(({ uid }) => userById(platform, uid)?.avatar ?? '')
  return [...meal.neighbours.map(face => avatarPath(face, 36)), ...faces]
}

/** When a group's meal can come: for a new group a choice of times, for one that is joined its own. */
export function mealTimes(
  platform: Platform,
  { input }: UserCall,
  { days }: Checkout,
): Partial<OrderPreview> {
  const { clock } = platform
  if (!isGroupMeal(input)) return {}
  const timeText = (at: number) => clock.text(at).slice(11, 16)
  const joined = input.number('spellrice_oid')
  if (joined) {
    const dueAt = findMeal(platform, joined).endsAt + COOKING
    return { spellrice_delivery_day: clock.dayName(dueAt), spellrice_delivery_time: timeText(dueAt) }
  }
  return {
    spellrice: {
      days: days.map(({ name }) => name),
      times: days.map(({ name, slots }) => ({
        days: name,
        times: slots.map(({ startsAt }) => ({
          sendtime: timeText(startsAt),
          endtime: timeText(startsAt - COOKING),
        })),
      })),
      predict_index: input.number('predict_index'),
    },
  }
}

/** What an order gets from its group; the first order of a new one names it. */
export function joinMeal(platform: Platform, { input }: UserCall, order: { id: number; slot?: Slot } & Cart) {
  if (!isGroupMeal(input)) return {}
  const { id, slot, cart, store } = order
  const joined = input.number('spellrice_oid')
  const groupMeal: GroupMeal = joined
    ? findMeal(platform, joined)
    : {
        id,
        sid: store.id,
        goodsId: cart.lines[0]?.goods.id ?? 0,
        endsAt: (slot?.startsAt ?? platform.clock.now() + ROUND) - COOKING,
        neighbours: [],
      }
  const dueAt = groupMeal.endsAt + COOKING
  return {
    groupMeal,
    dueAt,
    day: platform.clock.dayName(dueAt),
    time: platform.clock.text(dueAt).slice(11, 16),
  }
}
type Cart = Pick<Checkout, 'cart' | 'store'>

/** How a group stands, for those who are in it. */
export function mealRecord(platform: Platform, order: Order, origin: string): Partial<StoreOrderDetail> {
  const meal = order.groupMeal
  if (!meal) return {}
  const members = membersOf(platform, meal)
  const missing = Math.max(0, (TIERS[0]?.quantity ?? 0) - members.length)
  const isOpen = missing && meal.endsAt > platform.clock.now() && !order.bill.refundedAt
  return {
    spellRiceInfo: {
      spellrice_end_time: isOpen ? Math.floor(meal.endsAt / 1000) : 0,
      dis_num: missing,
      max_return: TIERS.at(-1)?.discount_price,
      leaderInfo: members[0] ? { avatar: origin + members[0] } : undefined,
    },
  }
}

/** A group that has ended gives its members what its size has earned. */
export function payCashback(platform: Platform) {
  for (const order of orders(platform)) {
    const { groupMeal: meal, uid } = order
    if (!meal || order.hasCashback || meal.endsAt > platform.clock.now() || !isPaid(order)) continue
    order.hasCashback = true
    const size = membersOf(platform, meal).length
    const tier = TIERS.findLast(({ quantity }) => quantity <= size)
    const user = userById(platform, uid)
    if (tier && user)
      changeBalance(platform, user, {
        wallet: 'platform',
        cents: toCents(Number(tier.discount_price)),
        title: '拼饭返现',
      })
  }
}
