/*
 * Turns the order records of the service lines into one card shape, ServiceRow, so that a single
 * list can show them all. Each builder is a plain mapping from one order to one row. Most begin
 * with the fields of common and then set their own over them, so the spread has to stay first. The
 * points mall, payments to a store and cinema have records of another form and fill the row
 * themselves. Buttons and links carry addresses, not actions.
 */
import type { RentalOrder } from '@/api/car-rental'
import type { PointsOrder } from '@/api/creditshop'
import type { HouseholdOrder } from '@/api/household'
import type { GuideOrder } from '@/api/local-guide'
import type { MovieOrderRow } from '@/api/movie'
import type {
  AirportTransferOrder,
  PaybillOrderRow,
  PetWashOrder,
  ServiceOrder,
  VisaOrder,
} from '@/api/order'
import type { TopUpOrder } from '@/api/phone-recharge'
import type { Money } from '@/api/wire'
import { doubtOf } from '@/base/sent'
import { ticketState } from '@/common/cinema/states'
import { orderPriceText } from '@/common/points/prices'
import { CINEMA_ICON, FAST_CINEMA_ICON } from '@/config'
import { pageUrl } from '@/utils/route'
import { attributesText, nextStep, orderUrl, reviewUrl } from '../cleaning'
import { isUnpaid } from '../order-texts'
import { creditshopOrderStatus, creditshopOrderText, statusColors } from '../orderStatus'

/** An order of any line as its card shows it. */
export interface ServiceRow {
  /** The order's own page; no two orders share it. */
  to: string
  /**
   * Heads the card: the name of the line for most, but the order number in the points mall and the
   * cinema's name for tickets.
   */
  title: string
  /** Before the title */
  icon?: string
  status?: string
  /**
   * Set by the lines that judge the state themselves; rows built on common leave it out.
   */
  color?: string
  name: string
  picture?: string
  /**
   * Top-ups give a value with its unit, the points mall a finished text, payments to a store a
   * number.
   */
  amount?: Money | number | string
  /** Below the name */
  details?: (string | undefined)[]
  /** Number and times */
  lines: string[]
  /** Where the order goes on; the first is the likely one. */
  buttons?: { text: string; to: string }[]
  /** Belongs to the pages of the list, but is not shown. */
  hidden?: boolean
}

/**
 * The order_status at which the customer still has to hand in papers; visa orders and airport
 * rides share it.
 */
const AWAITS_PAPERS = 20

const placedAt = (time: string) => `下单时间: ${time}`

/** What most lines say the same way. */
const common = ({ product_name, product_img, order_status_text, create_time }: ServiceOrder<unknown>) => ({
  name: product_name,
  picture: product_img,
  status: order_status_text,
  lines: [placedAt(create_time)],
})

/**
 * Gives a list of one or none, so that it can be spread among other buttons.
 */
const papersButton = ({ order_status, order_sn }: ServiceOrder<unknown>) =>
  order_status === AWAITS_PAPERS
    ? [{ text: '上传资料', to: pageUrl('/SP/informationWP', { sn: order_sn }) }]
    : []

/**
 * Status and picture replace those of common: a visa order tells its state in order_status_desc,
 * and its picture belongs to the product.
 */
export const visaRow = (order: VisaOrder): ServiceRow => ({
  ...common(order),
  to: pageUrl('/order-page/visa-order-detail/index', { order_sn: order.order_sn }),
  title: '签证',
  status: order.order_status_desc,
  picture: order.product?.product_img,
  amount: order.order_amount,
  buttons: papersButton(order),
})

/**
 * The name is the time of the ride with the vehicle type, if there is one, in place of the product
 * name. The picture is set to undefined on purpose, to cover the one that common brings.
 */
export function airportRow(order: AirportTransferOrder): ServiceRow {
  const { order_sn, order_type, vehicle, airport_name, delivery_code } = order
  // Any order_type other than 1 counts as a ride to the airport.
  const isPickup = order_type === 1
  const ends = [airport_name, order.address?.address]
  // The pair is written as airport, then address, which is the way of a pickup. A ride to the
  // airport reads it backwards, from a copy. A missing end leaves an empty entry in details.
  const [from, to] = isPickup ? ends : ends.toReversed()
  // A driver link brings two things: a contact button, marked "webview:" since it is no page of
  // the app, and the code line, which shows "-" while there is no code.
  const contact = vehicle?.driver_contact_url
  return {
    ...common(order),
    to: pageUrl('/order-page/airportTransfer-order-detail/index', { order_sn }),
    title: `吉隆坡-${isPickup ? '接机' : '送机'}`,
    name: [order.choose_datetime, vehicle?.type_name].filter(Boolean).join(' '),
    picture: undefined,
    amount: order.order_amount,
    details: [from && `上车：${from}`, to && `下车：${to}`],
    lines: [
      placedAt(order.create_time),
      ...(contact || delivery_code ? [`确认码：${delivery_code || '-'}`] : []),
    ],
    buttons: [...papersButton(order), ...(contact ? [{ text: '联系司机', to: `webview:${contact}` }] : [])],
  }
}

/**
 * Without the rental record the card still stands, with the order time as its only line and no
 * details. A missing place name leaves just the time of pick-up or return.
 */
export function carRow(order: RentalOrder): ServiceRow {
  const { carRental: rental, order_sn } = order
  return {
    ...common(order),
    to: pageUrl('/carRental/order/detail', { order_sn }),
    title: '租车',
    amount: order.order_amount,
    details: rental && [rental.is_to_door === 1 ? '付费上门送取车' : '自行送取车'],
    lines: [
      placedAt(order.create_time),
      ...(rental
        ? [
            `取车: ${rental.pick_time} ${rental.pick_location_name ?? ''}`,
            `还车: ${rental.return_time} ${rental.return_location_name ?? ''}`,
          ]
        : []),
    ],
  }
}

export const catRow = (order: PetWashOrder): ServiceRow => ({
  ...common(order),
  to: pageUrl('/order-page/washpet-order-detail/index', { order_sn: order.order_sn }),
  title: '洗猫',
  picture: order.product?.product_img,
  amount: order.order_amount,
})

export function guideRow(order: GuideOrder): ServiceRow {
  const { order_sn, create_time, localGuide } = order
  // The card itself opens the page without a type; the pay button opens the same page with type
  // "pay".
  const to = (type?: string) => pageUrl('/guide/order/index', { order_sn, type })
  return {
    ...common(order),
    to: to(),
    title: '地陪',
    amount: order.order_amount,
    details: [localGuide?.package_brief_desc],
    lines: [`订单编号: ${order_sn}`, placedAt(create_time)],
    buttons: isUnpaid(order) ? [{ text: '去支付', to: to('pay') }] : [],
  }
}

export function cleaningRow(order: HouseholdOrder): ServiceRow {
  const { order_sn, create_time } = order
  // At most one button: all three are built and the step picks one by its key. A step that
  // nextStep gains needs a key here too, or the list would hold undefined.
  const step = nextStep(order)
  return {
    ...common(order),
    to: orderUrl(order_sn),
    title: '家政',
    amount: order.order_amount,
    details: [attributesText(order.product_attrs)],
    lines: [`订单编号: ${order_sn}`, placedAt(create_time)],
    buttons: step
      ? [
          {
            pay: { text: '去支付', to: orderUrl(order_sn, 'pay') },
            addTime: { text: '加时', to: orderUrl(order_sn, 'addTime') },
            review: { text: '评价', to: reviewUrl(order) },
          }[step],
        ]
      : [],
  }
}

/**
 * Types not named here open the page given as the fallback in topUpRow.
 */
const TOP_UP_PAGES: Record<string, string> = {
  phone_recharge: '/prepaidRecharge/order/detail',
  phone_sim_card: '/SIM/order/detail',
}

/**
 * The server's val and currency are renamed to the value and unit of Money. An expiry date, where
 * the card has one, goes above the order time.
 */
export function topUpRow(order: TopUpOrder): ServiceRow {
  const { order_sn, order_type, pay_amount, phoneRecharge, create_time } = order
  const expiry = phoneRecharge?.card_expired
  return {
    ...common(order),
    to: pageUrl(TOP_UP_PAGES[order_type] ?? '/tngRecharge/order/detail', { order_sn }),
    title: order.order_type_text,
    amount: pay_amount && { value: pay_amount.val, unit: pay_amount.currency },
    lines: [...(expiry ? [`PIN过期时间: ${expiry}`] : []), placedAt(create_time)],
  }
}

/**
 * Both the status text and its colour take is_pay into account, so an unpaid order does not pass
 * for finished by its status alone.
 */
export const pointsMallRow = (order: PointsOrder): ServiceRow => ({
  to: pageUrl('/supermall-page/orderDetail/orderDetail', { id: order.id, from: 'list' }),
  title: `订单号:${order.order_sn}`,
  status: creditshopOrderText(order),
  color: creditshopOrderStatus(order.status, order.is_pay),
  name: order.goods_name,
  picture: order.good_thumb,
  amount: orderPriceText(order),
  lines: [placedAt(order.addtime_cn)],
})

/**
 * Keyed by is_pay. Another value finds nothing, and the empty status set in paybillRow remains.
 */
const OUTCOMES: Record<number, Pick<ServiceRow, 'status' | 'color'>> = {
  0: { status: '取消成功', color: statusColors.red },
  1: { status: '支付成功', color: statusColors.darkGreen },
}

/** The provider has the money, and the server may hear of it late. */
const AWAITED = { status: '支付结果正在确认', color: statusColors.orangeYellow }
/**
 * Asks for the doubt by id and orderType, the same pair under which a payment is noted when it is
 * sent. Once is_pay is set the doubt no longer matters.
 */
const isAwaited = ({ id, is_pay }: PaybillOrderRow) => !is_pay && doubtOf({ id, orderType: 'paybill' })

/**
 * The doubt goes before the outcome: with is_pay 0 the row would otherwise say that the payment
 * was cancelled while its result is still open. The empty status comes first, so that whichever is
 * spread after it wins.
 */
export const paybillRow = (order: PaybillOrderRow): ServiceRow => ({
  status: '',
  ...(isAwaited(order) ? AWAITED : OUTCOMES[order.is_pay]),
  to: pageUrl('/order-page/paybill-order-detail/index', { id: order.id }),
  title: '当面付',
  name: order.title,
  picture: order.logo,
  amount: Number(order.total_fee),
  lines: [order.addtime],
})

/** "2025-03-07 19:30:00" is "03月07日 19:30". */
const showTime = (time = '') => time && `${time.slice(5, 7)}月${time.slice(8, 10)}日 ${time.slice(11, 16)}`

/**
 * The type admits undefined so that the status of a missing ticket can be looked up; it is not in
 * the set and gives red.
 */
const HAS_TICKETS = new Set<string | undefined>(['drawSuccess', 'confirmSuccess'])

/**
 * An order whose ticket is missing still gives a row: the title is empty, the show time is an
 * empty line and the hall is left out. A fee of 0 becomes undefined, so no amount is given. Unpaid
 * orders are marked hidden rather than dropped, which keeps the number of rows equal to what the
 * server sent for the page.
 */
export function cinemaRow({ id, ...order }: MovieOrderRow): ServiceRow {
  const { queryData: ticket } = order
  // The page expects the order's id under the name outId; the card and its button both lead there.
  const to = pageUrl('/cinema-page/orderInfo', { outId: id })
  return {
    to,
    title: ticket?.movieCinemaName ?? '',
    icon: ticket && (ticket.model === 0 ? CINEMA_ICON : FAST_CINEMA_ICON),
    status: ticketState(ticket?.status),
    color: HAS_TICKETS.has(ticket?.status) ? statusColors.darkGreen : statusColors.red,
    name: order.movie_title,
    picture: order.movie_image,
    amount: order.total_fee || undefined,
    details: [ticket?.movieHallName, ticket?.buyNum ? `${ticket.buyNum}张` : undefined],
    lines: [showTime(ticket?.movieShowTime)],
    buttons: [{ text: '订单详情', to }],
    hidden: !order.is_pay,
  }
}
