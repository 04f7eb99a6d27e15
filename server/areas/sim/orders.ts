/*
 * Keeps SIM card sales and turns them into the list rows, order details and data readings that the
 * app shows. No sale stores its status: start, end, state and usage are worked out afresh from the
 * payment time, the plan, the paid boosts and the clock. These steps rest on one another, from
 * startOf to endOf to isActive, so a change in the first shifts the rest.
 */
import type { SimCard, SimOrder, SimOrderRow } from '@/api/sim'
import { Refusal, type UserCall } from '../../kit/api'
import { moneyOf, sum, toRinggit } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, addressesOf, serviceAddress } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { type LineOrder, ordersOf, pastOrder, serviceRecord } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { CARD_TYPES, ESIM, PHYSICAL, type Plan, PRODUCTS, plansOf, REGION_NAMES } from './plans'

export const ORDER_TYPE = 'phone_sim_card'
const DAY = 86_400_000
/** How long a physical card takes from the payment to its first use */
const POST = 2 * 60_000

export interface SimSale extends LineOrder {
  product: number
  cardType: number
  plan: Plan
  number: string
  address?: Address
  remark: string
  /** When the usage was last read */
  readAt: number
  /** The user has seen that little is left. */
  isLackRead: boolean
  boosts: (LineOrder & { gigabytes: number; days: number })[]
  /** The card went on with another plan. */
  isReplaced?: boolean
  /** Ordered for a card that the user had */
  isChange?: boolean
}
export const simSales = owned((): SimSale[] => [])

/**
 * An order outside the caller's own list is refused with the same words as an unknown number.
 */
export function findSale(platform: Platform, call: UserCall, field = 'order_sn'): SimSale {
  const sn = call.input.text(field)
  const sale = ordersOf(simSales(platform), call).find(({ bill }) => bill.sn === sn)
  if (!sale) throw new Refusal('订单不存在')
  return sale
}

export const productOf = ({ product }: Pick<SimSale, 'product'>) => PRODUCTS.find(({ id }) => id === product)

/**
 * Undefined until the card is paid. Paid at 10:00, an eSIM starts at 10:00 and a physical card at
 * 10:02.
 */
const startOf = ({ bill, cardType }: SimSale) =>
  bill.paid ? bill.paid.at + (cardType === PHYSICAL ? POST : 0) : undefined
const paidBoosts = ({ boosts }: SimSale) => boosts.filter(({ bill }) => bill.paid)
/**
 * Days of paid boosts are added at the end, whenever they were bought: 7 days with a 3-day boost
 * end 10 days after the start.
 */
const endOf = (sale: SimSale, start: number) =>
  start + (sale.plan.days + sum(paidBoosts(sale).map(({ days }) => days))) * DAY

export function isActive({ clock }: Platform, sale: SimSale): boolean {
  const start = startOf(sale)
  return start !== undefined && !sale.isReplaced && clock.now() >= start && clock.now() < endOf(sale, start)
}

function stateOf(platform: Platform, sale: SimSale) {
  if (isActive(platform, sale)) return { status: 20, text: '使用中' }
  if (sale.isReplaced) return { status: 30, text: '已更换套餐' }
  // An unpaid sale has no start; the 0 in its place keeps it from being shown as on its way, so it
  // falls through to the last state.
  if (platform.clock.now() < (startOf(sale) ?? 0)) return { status: 15, text: '配送中' }
  return { status: 30, text: '已失效' }
}

/** The data goes evenly over the days of the plan; what is told is from the last look. */
function usageOf(sale: SimSale, start: number) {
  const total = sale.plan.gigabytes + sum(paidBoosts(sale).map(({ gigabytes }) => gigabytes))
  // The share is of the plan's own days and may pass 1 while boost days run. With 7 GB over 7 days
  // and a boost of 3 GB for 3 days, a reading after 8 days gives 8 used of 10. A reading from
  // before the start, as with a card still in the post, counts as 0.
  const share = Math.max(0, sale.readAt - start) / (sale.plan.days * DAY)
  const used = Math.min(total, Math.round(sale.plan.gigabytes * share * 100) / 100)
  // Rounded again because the subtraction brings back float noise: 7 - 6.4 is 0.5999999999999996.
  return { used, left: Math.round((total - used) * 100) / 100, total }
}

const isLacking = (platform: Platform, sale: SimSale) => {
  const start = startOf(sale)
  if (start === undefined || sale.isLackRead || !isActive(platform, sale)) return false
  const { left, total } = usageOf(sale, start)
  // Strictly below a fifth: of 10 GB, 1.99 left warns and 2 does not.
  return left < total * 0.2
}

export function flowOf({ clock }: Platform, sale: SimSale): Pick<SimCard, 'card_expire_time' | 'flow_info'> {
  const start = startOf(sale)
  if (start === undefined) return {}
  return {
    card_expire_time: clock.text(endOf(sale, start)),
    flow_info: { value: usageOf(sale, start), unit: 'GB', time: clock.text(Math.max(start, sale.readAt)) },
  }
}

const common = (platform: Platform, sale: SimSale) => ({
  ...serviceRecord(platform, sale, stateOf(platform, sale)),
  pay_amount: { val: toRinggit(sale.bill.fee), currency: 'RM' },
})

/** A physical card is unlocked by its PIN. */
function pinOf({ clock }: Platform, sale: SimSale) {
  const start = startOf(sale)
  if (start === undefined || sale.cardType !== PHYSICAL) return undefined
  // Card number 89601800000005163188 has the PIN 05163188.
  return { card_pin: sale.number.slice(-8), card_expired: clock.text(endOf(sale, start)) }
}

/** The caller's SIM cards as lists show them. */
export const simRows = (platform: Platform, call: UserCall): SimOrderRow[] =>
  ordersOf(simSales(platform), call).map(sale => ({
    ...common(platform, sale),
    order_type: ORDER_TYPE,
    order_type_text: '流量卡',
    is_flow_lack: isLacking(platform, sale),
    phoneRecharge: pinOf(platform, sale),
  }))

function cardOf(platform: Platform, sale: SimSale, origin: string): SimCard {
  const { plan, cardType, number } = sale
  const active = isActive(platform, sale)
  return {
    sim_no: number,
    sim_card_type: CARD_TYPES.find(({ id }) => id === cardType)?.val,
    qrcode_url: cardType === ESIM && !sale.isReplaced ? `${origin}/static/codes/${number}.svg` : '',
    region: plan.region,
    data_limit: plan.limit,
    flow: plan.flow,
    day: plan.days,
    flow_show: active ? 1 : 0,
    flow_allow_fresh: 1,
    allow_change_package: active ? 1 : 0,
    allow_add_traffic: active ? 1 : 0,
    ...flowOf(platform, sale),
  }
}

/**
 * Keys after the spread win: pay_amount and simCard are filled only once the sale is paid, while
 * order_amount tells the fee from the start.
 */
export function simOrder(platform: Platform, sale: SimSale, origin: string): SimOrder {
  const product = productOf(sale)
  const record = common(platform, sale)
  return {
    ...record,
    product: sale.isChange ? undefined : { id: sale.product },
    product_img: product && origin + goodsPath(product.icon, product.name),
    pay_id_text: payTypeText(sale.bill),
    pay_amount: sale.bill.paid && record.pay_amount,
    order_amount: moneyOf(sale.bill.fee),
    user_remark: sale.remark,
    region_list: REGION_NAMES,
    address: sale.address && serviceAddress(sale.address),
    addTrafficOrderList: paidBoosts(sale).map(({ gigabytes, days, bill }) => ({
      flow: `${gigabytes}GB`,
      day: `${days}天`,
      order_amount: moneyOf(bill.fee),
    })),
    simCard: sale.bill.paid && cardOf(platform, sale, origin),
  }
}

/**
 * The id is only scaled and added, so different ids give different numbers: 652 becomes
 * 89601800000005163188.
 */
export const newCardNumber = (id: number) => `8960${String(1_800_000_000_000_000 + id * 7919)}`

/** Cards of the test user: one in use, one nearly empty, one that has ended, one never paid. */
const PAST: [id: number, product: number, type: number, plan: number, days: number, remark?: string][] = [
  [652, 4, PHYSICAL, 1, 15],
  [661, 6, ESIM, 8, 2.5, '爸妈东京行'],
  [662, 5, ESIM, 3, 6.4],
  [663, 7, ESIM, 2, 0.2],
]

export function seedSims(platform: Platform) {
  const [address] = addressesOf(platform, TEST_USER.user)
  // `place` counts from 1 in what plansOf answers: 8 for an eSIM in 日本 is 2 GB a day for 5 days.
  for (const [id, productId, cardType, place, daysAgo, remark = ''] of PAST) {
    const product = PRODUCTS.find(row => row.id === productId)
    const plan = plansOf(product?.regions[0] ?? '', cardType)[place - 1]
    // Stops the seeding when the table above no longer fits the products or offers.
    if (!product || !plan) throw new Error(`No SIM plan for order ${id}`)
    const order = pastOrder(platform, {
      id,
      type: ORDER_TYPE,
      title: product.name,
      fee: plan.price,
      daysAgo,
      unpaid: id === 663,
    })
    // The reading is taken at seeding, so the age of the order decides the usage: order 662 has 7
    // GB for 7 days and is 6.4 days old, which leaves about 0.6 GB and sets off the warning.
    simSales(platform).push({
      ...order,
      product: productId,
      cardType,
      plan,
      number: newCardNumber(id),
      address: cardType === PHYSICAL ? address : undefined,
      remark,
      readAt: platform.clock.now(),
      isLackRead: false,
      boosts: [],
    })
  }
}
