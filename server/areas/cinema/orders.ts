/*
 * Sells cinema tickets: it books seats, opens a bill, and reports the order as it moves from
 * payment to issued tickets. The state of a new order is never stored but worked out from its bill
 * and the clock on every read. Seats are likewise not marked as sold; they are collected from the
 * orders that are paid or still open. The seat map shown to the app and the check while booking
 * therefore share one source.
 */
import type { createOrder, getMoverInfo, getMoverOrderList, PriceIncrease } from '@/api/movie'
import { type Api, type GuestCall, Refusal, type UserCall } from '../../kit/api'
import { sum, toCents, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { findOrder, type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { seatsOf } from './halls'
import { findShow, type Show } from './shows'

const DAY = 86_400_000
const SECOND = 1000
const MINUTE = 60 * SECOND
const MOST_SEATS = 4

/**
 * The same rates go to the app through getIncrease and into the fee below, so the amount shown and
 * the amount charged change together.
 */
export const INCREASE = {
  cinema_show_discount: 0.85,
  slow_put_ticket_increase: 0.08,
  fast_put_ticket_increase: 0.15,
} satisfies PriceIncrease

interface TicketOrder extends LineOrder {
  show: Show
  seatIds: string[]
  /** 0 special, 1 fast */
  model: number
  /** Of orders from before the start; those of today move by the clock. */
  state?: string
}
const ticketOrders = owned((): TicketOrder[] => [])

/** How long after the payment the supplier works on an order, by its mode */
const BIDDING = [20 * SECOND, 5 * SECOND]
/**
 * Counted from the payment, not from the end of bidding: in mode 0 drawing runs from second 20 to
 * second 60.
 */
const DRAWING = [60 * SECOND, 15 * SECOND]

/**
 * Derives the state on each read. In mode 1 an order paid 4 seconds ago is bidding, after 5
 * seconds drawDoing, and from 15 seconds on drawSuccess.
 */
function stateOf({ clock }: Platform, { bill, model, state }: TicketOrder) {
  // Tests for undefined because an empty state is a real one: seeded unpaid orders carry it. A
  // stored state wins over the bill.
  if (state !== undefined || !bill.paid) return state ?? ''
  if (bill.refundedAt) return 'drawClose'
  const waited = clock.now() - bill.paid.at
  if (waited < (BIDDING[model] ?? 0)) return 'bidding'
  return waited < (DRAWING[model] ?? 0) ? 'drawDoing' : 'drawSuccess'
}

/**
 * An order stays open until it is paid, closed or past its deadline; without a deadline it doesn't
 * expire.
 */
const isOpen = ({ clock }: Platform, { bill }: TicketOrder) =>
  !bill.paid && !bill.closedAt && (bill.deadline ?? Infinity) > clock.now()

/** Seats that are paid or held for an order: nobody else can take them. */
const soldSeats = (platform: Platform, showId: string) =>
  new Set(
    ticketOrders(platform)
      .filter(({ show, bill }) => show.id === showId && !bill.refundedAt)
      .filter(order => order.bill.paid || isOpen(platform, order))
      .flatMap(({ seatIds }) => seatIds),
  )

/**
 * Computes the seats at the time of the call, so a hold that has run out is free again without any
 * cleanup.
 */
export function seatMap(platform: Platform, { input }: GuestCall) {
  const show = findShow(input.text('showId'))
  return { show, seats: seatsOf(show.hall, soldSeats(platform, show.id)), restrictions: MOST_SEATS }
}

/**
 * Seat names are looked up in a map drawn with no sales, as only seatNo is needed. They come out
 * in hall order, not in the order chosen. The ticket picture stays empty until the state says the
 * tickets are issued.
 */
function ticketRecord(platform: Platform, order: TicketOrder, origin: string) {
  const { bill, show, model, seatIds } = order
  const status = stateOf(platform, order)
  const isIssued = status === 'drawSuccess' || status === 'confirmSuccess'
  return {
    status,
    model,
    outId: bill.sn,
    movieName: show.film.name,
    movieCoverUrl: `${origin}/static/posters/${show.film.poster}.svg`,
    movieShowTime: `${show.date} ${show.time}:00`,
    movieCinemaName: show.cinema.name,
    movieCinemaAddress: show.cinema.address,
    movieHallName: show.hall.name,
    buyNum: seatIds.length,
    buySeats: seatsOf(show.hall, new Set())
      .filter(({ seatId }) => seatIds.includes(seatId))
      .map(({ seatNo }) => seatNo)
      .join(' '),
    tickets: [{ ticketImg: isIssued ? `${origin}/static/codes/${bill.id}${bill.sn.slice(0, 12)}.svg` : '' }],
  }
}

/**
 * Every refusal comes before the first change, so a failed booking leaves the user's earlier order
 * open and its seats held.
 */
function book(platform: Platform, call: UserCall) {
  const { user, input } = call
  // Read before the old orders are closed, which is why the user's own held seats still show as LK
  // here.
  const { show, seats } = seatMap(platform, call)
  // By its beginning: its end may be on the next day.
  const tooEarly = platform.clock.text(platform.clock.now() - show.film.minutes * MINUTE)
  // Compares text, which works because both sides run from year to minute. A show of 111 minutes
  // starting at 13:40 is refused from 15:31 on.
  if (`${show.date} ${show.time}` <= tooEarly) throw new Refusal('该场次已停售，请重新选择')
  const seatIds = input.text('buy_seats_id').split(',').filter(Boolean)
  const model = input.number('ticket_model') ? 1 : 0
  if (!input.text('mobile')) throw new Refusal('请输入手机号')
  if (!seatIds.length || seatIds.length > MOST_SEATS) throw new Refusal(`最多选择${MOST_SEATS}张票`)
  // Who orders anew gives up the order that was left unpaid.
  const left = ticketOrders(platform).filter(
    order => order.uid === user.uid && order.show.id === show.id && isOpen(platform, order),
  )
  const held = left.flatMap(order => order.seatIds)
  // A seat counts if it is free or held by the user's own open order for this show.
  const chosen = seats.filter(
    ({ seatId, status }) => (status === 'N' || held.includes(seatId)) && seatIds.includes(seatId),
  )
  // An unknown seat finds no match and a repeated one matches only once, so '2_5,2_5' gives one
  // seat for two ids and is refused as well.
  if (chosen.length < seatIds.length) throw new Refusal('所选座位已售出，请重新选座')
  // Closing the old bills releases their seats and keeps an order from blocking its own
  // replacement.
  for (const { bill } of left) bill.closedAt = platform.clock.now()
  const { slow_put_ticket_increase: slow, fast_put_ticket_increase: fast } = INCREASE
  const price = sum(chosen.map(({ fastPrice }) => toCents(fastPrice)))
  // Whole numbers up to the division: a decimal factor loses half cents.
  const bill = openBill(platform, {
    type: 'movie',
    uid: user.uid,
    title: show.film.name,
    fee: Math.round((price * Math.round((1 + (model ? fast : slow)) * 1000)) / 1000),
    deadline: platform.clock.now() + PAYMENT_TIME,
  })
  ticketOrders(platform).push({ uid: user.uid, bill, show, seatIds, model })
  return bill.id
}

export function orderCalls({ get, post }: Api, platform: Platform) {
  post<typeof createOrder>('api/user.vurer.vurer_movie_order/createOrder', call => ({
    data: { id: book(platform, call) },
  }))
  get<typeof getMoverInfo>('api/user.vurer.vurer_movie_order/detail', call => {
    const order = findOrder(ticketOrders(platform), call)
    const { paid, fee } = order.bill
    return {
      data: {
        paytime: paid ? platform.clock.text(paid.at) : '',
        total_fee: toRinggit(fee),
        queryData: ticketRecord(platform, order, call.origin),
      },
    }
  })
  // Pages first and builds the ticket records afterwards, so only the orders of the page have
  // their halls drawn.
  get<typeof getMoverOrderList>('api/user.vurer.vurer_movie_order/list', call =>
    call.input.page(ordersOf(ticketOrders(platform), call)).map(order => {
      const ticket = ticketRecord(platform, order, call.origin)
      return {
        id: order.bill.id,
        is_pay: order.bill.paid ? 1 : 0,
        movie_title: ticket.movieName,
        movie_image: ticket.movieCoverUrl,
        total_fee: toRinggit(order.bill.fee),
        queryData: ticket,
      }
    }),
  )
}

/**
 * Adds past orders for the showcase states. Since their state is given, the clock does not move
 * them on.
 */
export function seedOrders(platform: Platform) {
  const add = (id: number, film: number, fee: number, daysAgo: number, state: string) => {
    // The show falls on the day after the order: 6 days ago gives a show 5 days ago, and 0.4 gives
    // one 0.6 days ahead.
    const day = platform.clock.text(platform.clock.now() - (daysAgo - 1) * DAY).slice(0, 10)
    const show = findShow(`73-${film}-${day.replaceAll('-', '')}-3`)
    ticketOrders(platform).push({
      ...pastOrder(platform, { id, type: 'movie', title: show.film.name, fee, daysAgo, unpaid: !state }),
      show,
      seatIds: ['5_5', '5_6'],
      model: 0,
      state,
    })
  }
  add(901, 1, 3800, 22, 'confirmSuccess')
  add(902, 2, 4200, 6, '')
  add(903, 3, 4200, 0.4, 'drawSuccess')
}
